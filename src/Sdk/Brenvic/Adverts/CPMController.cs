namespace BrenvicV3;

public enum CPMState { High, Backfill }

/// <summary>
/// Chooses where the next advert comes from: the ad unit that pays best or, after that one had none, the one that nearly always has
/// some, until an advert was seen.
/// </summary>
internal sealed class CPMController(string name, string highKey, string backfillKey)
{
    public string Name => name;

    public CPMState State { get; private set; }

    /// <summary>For developers: the best ad unit then never has an advert.</summary>
    public bool RejectFill { get; set; }

    public string Key => State == CPMState.High ? highKey : backfillKey;

    public void High() => Enter(CPMState.High);

    public void Backfill() => Enter(CPMState.Backfill);

    private void Enter(CPMState state)
    {
        State = state;
        BrenvicAPI.WriteLine($"CPMController: {name} is now in {(state == CPMState.High ? "HighCPM" : "Backfill")} state. Key: {Key}");
    }
}
