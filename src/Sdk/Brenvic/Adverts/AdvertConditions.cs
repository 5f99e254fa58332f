namespace BrenvicV3;

/// <summary>What must be true before an advert of a format is shown.</summary>
/// <param name="request">What is asked for, in the log.</param>
internal sealed class AdvertConditions(string request)
{
    private readonly List<Func<bool>> conditions = [];

    public void Add(Func<bool> condition) => conditions.Add(condition);

    public void Remove(Func<bool> condition) => conditions.Remove(condition);

    /// <summary>Dismisses the show if one is not met.</summary>
    public bool Allow(AdvertCallbacks show)
    {
        if (conditions.TrueForAll(static isMet => isMet()))
            return true;

        BrenvicAPI.WriteLine($"Not all conditions are true, dismissing {request} request");
        show.Dismiss?.Invoke();
        return false;
    }
}
