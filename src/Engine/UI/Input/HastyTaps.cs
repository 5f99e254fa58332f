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

    /// <summary>During a run presses come slower, and none of them is meant for a button that comes up.</summary>
    private const double SecondsInPlay = 0.6;

    /// <summary>
    /// Who clicks on at a quiet pace doesn't see at once that there is a price under the pointer now. Whoever wants to buy mostly leads it there,
    /// and is heard sooner.
    /// </summary>
    private const double SecondsToSeeChange = 1.2;

    /// <summary>Nobody has read a price so soon after it has come up, except for those who are buying anyway.</summary>
    private const double SecondsToSeePrice = 0.5;

    private SceneObject? last;
    private bool wasCostly;

    /// <summary>The last press was for the game.</summary>
    private bool isInPlay;

    /// <summary>A button, since the last pause.</summary>
    private bool hasPressed;

    private SceneObject? newest;
    private double newestSince;
    private Vector2 place;

    /// <summary>Of the last press, meant or not.</summary>
    private double time;
    private double meantAt = double.NegativeInfinity;

    /// <summary>Whatever the player presses next is meant.</summary>
    public void Forget() => (last, isInPlay) = (null, false);

    /// <summary>The player holds something down for the game itself, and may press on.</summary>
    public void HearPlay() => (isInPlay, hasPressed, time) = (true, true, clock.UnscaledTime);

    /// <summary>The focus had only just come to a price. Who has led it there may press on; others go on with what they were pressing.</summary>
    public void HearTooEarly()
    {
        if (last is not null || isInPlay)
            HearPlay();
    }

    /// <summary>There was no button to press, so the player goes on with what they did.</summary>
    public void HearNothing()
    {
        if (isInPlay && clock.UnscaledTime - time < SecondsInPlay)
            HearPlay();
    }

    /// <summary>A press would pay for what has only just come up.</summary>
    public bool IsTooNewToPay(SceneObject hit) =>
        !wasCostly && Abilities<IPointerClick>.FindOwner(hit)?.Get<Control>() is { IsCostly: true } button
        && clock.UnscaledTime - button.EnabledAt < SecondsToSeePrice;

    /// <summary>To be asked for each press, once.</summary>
    /// <param name="hit">What it would press.</param>
    /// <param name="point">Where the pointer is; null for keys. Their focus is seen to come to another button, price and all.</param>
    public bool Contain(SceneObject hit, Vector2? point = null)
    {
        var now = clock.UnscaledTime;
        var button = Abilities<IPointerClick>.FindOwner(hit);
        if (button != newest)
            (newest, newestSince) = (button, now);

        var control = button?.Get<Control>();
        var isCostly = control is { IsCostly: true };
        var costsNow = last is not null && isCostly && !wasCostly && (point is not null || button == last);
        var isSoon = now - time < (isInPlay ? SecondsInPlay : Seconds);
        hasPressed &= isSoon;
        var isNew = now - newestSince < (hasPressed ? LongestHaste : LongestWait);
        var isOther = isInPlay || costsNow || (last is not null && button != last);
        var isUnseen = (isSoon && isNew) || (costsNow && now - Math.Max(meantAt, control!.EnabledAt) < SecondsToSeeChange);
        var isHasty = button is not null && isOther && isUnseen && Vector2.Distance(point ?? place, place) < SamePlace && !IsNextInList(button);
        if (!isHasty)
        {
            (last, wasCostly, isInPlay, hasPressed, place) = (button ?? hit, isCostly, false, hasPressed || button is not null, point ?? place);
            meantAt = now;
        }

        time = now;
        return isHasty;
    }

    /// <summary>In some lists one may tap on as the next row moves up.</summary>
    private bool IsNextInList(SceneObject button) => ListAround(button) is { TakesHastyTaps: true } list && ListAround(last) == list;

    private static ScrollView? ListAround(SceneObject? hit) => hit.OrNull()?.GetInParents<ScrollView>();
}
