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
    private readonly List<MovingPart> parts = [];
    private Sequence? sequence;

    public IReadOnlyList<IntroEntry> Entries { get; init; } = [];

    public float Duration { get; init; } = 0.4f;

    public Ease Ease { get; init; } = Ease.OutCubic;

    /// <summary>Comes in whenever it is switched on, not only with its screen.</summary>
    public bool PlayOnEnable { get; init; }

    /// <summary>Leaves it to others to play it.</summary>
    public bool ManualPlayOnly { get; init; }

    public bool IgnoresTimeScale { get; init; } = true;

    public float SlideDistance { get; init; } = 50;

    /// <summary>Parts that are no farther from the middle of the screen only fade.</summary>
    public float CenterDeadZone { get; init; } = 16;

    public void Play()
    {
        Stop();
        Ui.RebuildLayouts();
        foreach (var entry in Entries)
        {
            if (entry.Target.Exists())
                parts.Add(new MovingPart(entry, entry.FromOffset ?? SlideOffset(entry.Target)));
        }

        // Layouts rest only now: one of them may place several parts, and each needs its place first.
        foreach (var part in parts)
            part.Begin();

        sequence = World.Get<Tweens>().Sequence().Unscaled(IgnoresTimeScale).LinkedTo(Object).OnComplete(Finish);
        foreach (var part in parts)
            part.AddTo(sequence, MathF.Max(Duration, 0.0001f), Ease);
    }

    /// <summary>Puts everything in its place at once.</summary>
    public void Stop()
    {
        sequence?.Kill();
        Finish();
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable && !ManualPlayOnly)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private void Finish()
    {
        foreach (var part in parts)
            part.End();

        parts.Clear();
    }

    private Vector2 SlideOffset(UiRect target)
    {
        var fromCenter = target.Transform.Position.AsVector2() - new Vector2(CanvasSpace.Width / 2, CanvasSpace.Height / 2);
        var distance = Vector2.Abs(fromCenter);
        if (distance.X <= CenterDeadZone && distance.Y <= CenterDeadZone)
            return Vector2.Zero;

        return distance.X >= distance.Y
            ? new Vector2(fromCenter.X < 0 ? -SlideDistance : SlideDistance, 0)
            : new Vector2(0, fromCenter.Y < 0 ? -SlideDistance : SlideDistance);
    }

    private sealed class MovingPart(IntroEntry entry, Vector2 offset)
    {
        private readonly Vector2 place = entry.Target.AnchoredPosition;
        private readonly CanvasGroup? group = entry.Fades ? entry.Target.Object.GetOrAdd<CanvasGroup>() : null;
        private readonly LinearLayout? own = entry.FromSpacing is null ? null : entry.Target.Object.Get<LinearLayout>();
        private readonly float spacing = entry.Target.Object.Get<LinearLayout>()?.Spacing ?? 0;

        /// <summary>The layout that would pull the part back to its place.</summary>
        private readonly LayoutGroup? resting =
            offset != Vector2.Zero && entry.Target.ParentRect?.Object.Get<LayoutGroup>() is { Enabled: true } layout ? layout : null;

        public void Begin()
        {
            if (resting is not null)
                resting.Enabled = false;

            if (offset != Vector2.Zero)
                entry.Target.AnchoredPosition = place + offset;

            if (group is not null)
                group.Alpha = 0;

            if (own is not null)
                own.Spacing = entry.FromSpacing!.Value;
        }

        public void AddTo(Sequence sequence, float seconds, Ease ease)
        {
            var start = MathF.Max(entry.Delay, 0);
            if (offset != Vector2.Zero)
                sequence.Insert(start, entry.Target.AnchoredTo(place, seconds).WithEase(ease));

            if (group is not null)
                sequence.Insert(start, group.FadeTo(1, seconds).WithEase(ease));

            if (own is not null)
            {
                var tweens = own.World.Get<Tweens>();
                sequence.Insert(start, tweens.Value(() => own.Spacing, value => own.Spacing = value, spacing, seconds).WithEase(ease).LinkedTo(own));
            }
        }

        public void End()
        {
            if (!entry.Target.Exists())
                return;

            if (offset != Vector2.Zero)
                entry.Target.AnchoredPosition = place;

            if (group.Exists())
                group.Alpha = 1;

            if (own.Exists())
                own.Spacing = spacing;

            if (resting.Exists())
                resting.Enabled = true;
        }
    }
}
