using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>How one rectangle comes in.</summary>
public sealed record IntroEntry(UiRect Target)
{
    /// <summary>Where it starts, seen from its place. Without this it slides in from the side of the screen that it is on.</summary>
    public Vector2? FromOffset { get; init; }

    public float Delay { get; init; }

    public bool Fades { get; init; } = true;

    /// <summary>The spacing that the target's own layout starts with.</summary>
    public float? FromSpacing { get; init; }
}

/// <summary>
/// Lets parts of a screen slide and fade to their places. Screens play all of those below them when they open. Where a layout
/// places the parts, it rests meanwhile.
/// </summary>
public sealed class ScreenRectIntroAnimator : UiComponent
{
    private readonly MovingParts parts = new();

    public IReadOnlyList<IntroEntry> Entries { get; set; } = [];

    /// <summary>Null for that of all screens.</summary>
    public float? Duration { get; set; }

    /// <inheritdoc cref="Duration"/>
    public Ease? Ease { get; set; }

    /// <summary>Comes in whenever it is switched on, not only with its screen.</summary>
    public bool PlayOnEnable { get; init; }

    /// <summary>Leaves it to others to play it.</summary>
    public bool ManualPlayOnly { get; init; }

    public bool IgnoresTimeScale { get; init; } = true;

    private PartMotion Motion => field ??= World.Settings<InterfaceMotionSettings>().Parts;

    public void Play()
    {
        parts.Stop();
        Rect.RebuildLayoutNow();
        foreach (var entry in Entries)
        {
            if (entry.Target.Exists())
                parts.Add(entry, entry.FromOffset ?? SlideOffset(entry.Target));
        }

        parts.Play(Object, Duration ?? Motion.Duration, Ease ?? Motion.Ease, IgnoresTimeScale);
    }

    /// <summary>Puts everything in its place at once.</summary>
    public void Stop() => parts.Stop();

    protected override void OnEnabled()
    {
        if (PlayOnEnable && !ManualPlayOnly)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private Vector2 SlideOffset(UiRect target)
    {
        var fromCenter = target.Transform.Position.AsVector2() - new Vector2(CanvasSpace.Width / 2, CanvasSpace.Height / 2);
        var distance = Vector2.Abs(fromCenter);
        if (distance.X <= Motion.AutoCenterDeadZone && distance.Y <= Motion.AutoCenterDeadZone)
            return Vector2.Zero;

        return distance.X >= distance.Y
            ? new Vector2(fromCenter.X < 0 ? -Motion.AutoSlideDistance : Motion.AutoSlideDistance, 0)
            : new Vector2(0, fromCenter.Y < 0 ? -Motion.AutoSlideDistance : Motion.AutoSlideDistance);
    }
}
