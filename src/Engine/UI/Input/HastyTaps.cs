namespace Engine.UI;

/// <summary>
/// Knows presses that are not meant. A player who clicks twice, or taps on in haste, must not press the button that has come under the
/// pointer since the first time. But one who has pressed nothing yet may be waiting for it, and is heard after a while.
/// </summary>
internal sealed class HastyTaps(Clock clock)
{
    private const double Seconds = 0.4;
    private const double LongestWait = 1;

    /// <summary>A player who has gone on tapping for this long sees what is there.</summary>
    private const double LongestHaste = 2;

    /// <summary>In canvas units.</summary>
    private const float SamePlace = 40;

    private SceneObject? last;

    /// <summary>A button, since the last pause.</summary>
    private bool hasPressed;

    private SceneObject? newest;
    private double newestSince;
    private Vector2 place;
    private double time;

    /// <summary>Whatever the player presses next is meant.</summary>
    public void Forget() => last = null;

    /// <summary>To be asked for each press, once.</summary>
    public bool Contain(SceneObject hit, Vector2 point)
    {
        var now = clock.UnscaledTime;
        var button = Abilities<IPointerClick>.FindOwner(hit);
        if (button != newest)
            (newest, newestSince) = (button, now);

        hasPressed &= now - time < Seconds;
        var isHasty = button is not null && last is not null && button != last
            && now - time < Seconds && now - newestSince < (hasPressed ? LongestHaste : LongestWait) && Vector2.Distance(point, place) < SamePlace
            && !(ListAround(button) is { TakesHastyTaps: true } list && ListAround(last) == list);
        if (!isHasty)
            (last, hasPressed, place) = (button ?? hit, hasPressed || button is not null, point);

        time = now;
        return isHasty;
    }

    private static ScrollView? ListAround(SceneObject hit) => hit.OrNull()?.GetInParents<ScrollView>();
}
