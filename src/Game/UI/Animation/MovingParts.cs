/*
 * Moves, fades and respaces parts of a screen from a starting state back to the state they had
 * when added. Add records that state, Play puts the parts at their start and runs one sequence,
 * and Finish restores them and empties the list. Stop reaches Finish early, so a cut-off play ends
 * in the same state as a full one. Add must come before Play, because Begin overwrites the places
 * and switches off the layouts that Add reads.
 */
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Leads parts of a screen to their places. Layouts that would pull them back rest meanwhile.</summary>
internal sealed class MovingParts
{
    private readonly List<MovingPart> parts = [];
    private Sequence? sequence;

    /// <summary>Notes the place that the part has now. All are added before they move: one layout may place several.</summary>
    public void Add(IntroEntry entry, Vector2 offset) => parts.Add(new MovingPart(entry, offset));

    public void Play(SceneObject owner, float seconds, Ease ease, bool isUnscaled = true)
    {
        foreach (var part in parts)
            part.Begin();

        sequence = owner.World.Get<Tweens>().Sequence().Unscaled(isUnscaled).LinkedTo(owner).OnComplete(Finish);
        // A duration of 0 or less becomes 0.0001 seconds.
        foreach (var part in parts)
            part.AddTo(sequence, MathF.Max(seconds, 0.0001f), ease);
    }

    /// <summary>Puts everything in its place at once.</summary>
    public void Stop()
    {
        sequence?.Kill();
        Finish();
    }

    private void Finish()
    {
        foreach (var part in parts)
            part.End();

        // With the list empty, a second Finish restores nothing, so Stop may follow a play that
        // has already ended.
        parts.Clear();
    }

    private sealed class MovingPart(IntroEntry entry, Vector2 offset)
    {
        private readonly Vector2 place = entry.Target.AnchoredPosition;
        private readonly CanvasGroup? group = entry.Fades ? entry.Target.Object.GetOrAdd<CanvasGroup>() : null;
        /// <summary>
        /// Stays null without FromSpacing or without a LinearLayout, and then the spacing is left
        /// alone.
        /// </summary>
        private readonly LinearLayout? own = entry.FromSpacing is null ? null : entry.Target.Object.Get<LinearLayout>();
        private readonly float spacing = entry.Target.Object.Get<LinearLayout>()?.Spacing ?? 0;

        /// <summary>The layout that would pull the part back, and the fitter, which would find nothing to measure without it.</summary>
        private readonly UiComponent[] resting = offset == Vector2.Zero ? [] : FindLayout(entry.Target.ParentRect);

        public void Begin()
        {
            foreach (var component in resting)
                component.Enabled = false;

            // From place (0, 100) with offset (0, 50) it starts at (0, 150) and slides back to (0,
            // 100).
            if (offset != Vector2.Zero)
                entry.Target.AnchoredPosition = place + offset;

            if (group is not null)
                group.Alpha = 0;

            if (own is not null)
                own.Spacing = entry.FromSpacing!.Value;
        }

        public void AddTo(Sequence sequence, float seconds, Ease ease)
        {
            // Counted from the start of the sequence, so parts overlap: delays 0 and 0.2 with 0.4
            // seconds end at 0.4 and 0.6. A negative delay counts as 0.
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

            // Ends at 1, whatever alpha the group had before.
            if (group.Exists())
                group.Alpha = 1;

            if (own.Exists())
                own.Spacing = spacing;

            foreach (var component in resting)
            {
                if (component.Exists())
                    component.Enabled = true;
            }
        }

        /// <summary>
        /// Without a parent both entries are null and OfType drops them. A component that is
        /// already off is left out, so End doesn't switch it on.
        /// </summary>
        private static UiComponent[] FindLayout(UiRect? parent)
        {
            UiComponent?[] found = [parent?.Object.Get<LayoutGroup>(), parent?.Object.Get<SizeFitter>()];
            return [.. found.OfType<UiComponent>().Where(static component => component.Enabled)];
        }
    }
}
