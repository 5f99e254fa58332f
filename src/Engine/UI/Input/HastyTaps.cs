namespace Engine.UI;

/// <summary>
/// Knows presses that are not meant. Who clicks twice, or taps on in haste, must not press the button that has come under the pointer
/// since the first time.
/// </summary>
internal sealed class HastyTaps(Clock clock)
{
    private const double Seconds = 0.4;

    /// <summary>In canvas units.</summary>
    private const float SamePlace = 40;

    private SceneObject? last;
    private Vector2 place;
    private double time;

    /// <summary>To be asked for each press, once. As long as the player taps on, the answer stays the same.</summary>
    public bool Contain(SceneObject hit, Vector2 point)
    {
        var button = Abilities<IPointerClick>.FindOwner(hit);
        var isHasty = button is not null && last is not null && button != last
            && clock.UnscaledTime - time < Seconds && Vector2.Distance(point, place) < SamePlace;
        if (!isHasty)
            (last, place) = (button ?? hit, point);

        time = clock.UnscaledTime;
        return isHasty;
    }
}
