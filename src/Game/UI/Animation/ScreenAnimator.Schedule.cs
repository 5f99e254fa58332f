/*
 * Works out in one pass over the pieces when each starts, and BuildTimeline turns the result into
 * tweens. DurationOf must match what AddShow and AddHide insert, since later starts and each
 * piece's OnComplete rest on it.
 */
namespace Game.UI;

public sealed partial class ScreenAnimator
{
    /// <summary>When each piece starts. One that plays with others belongs to them: the next waits for the last of them.</summary>
    internal List<Scheduled> BuildSchedule(PlayMode mode)
    {
        var schedule = new List<Scheduled>();
        var (start, end) = (0f, 0f);
        foreach (var (index, item) in Items.Index())
        {
            if (!item.Target.Exists())
                continue;

            var doShow = mode == PlayMode.ForceShow || (mode == PlayMode.UseItemActions && item.Action == ItemAction.Show);
            // The index counts missing pieces too, so their absence doesn't shift the offsets of
            // the others.
            start = MathF.Max(0, item.StartMode switch
            {
                ItemStartMode.AtOffset => item.StartOffset + (index * Motion.StartOffset),
                ItemStartMode.WithPrevious => start,
                _ => end,
            });
            var itemEnd = start + DurationOf(item, doShow) + item.DelayAfter;
            // If two that play together end at 0.5 and 0.3, the next waits for 0.5.
            end = item.StartMode == ItemStartMode.WithPrevious ? MathF.Max(end, itemEnd) : itemEnd;
            schedule.Add(new Scheduled(item, start, doShow));
        }

        return schedule;
    }

    private float DurationOf(Item item, bool doShow)
    {
        if (doShow)
            return MathF.Max(Motion.FadeDuration, item.IsMovable ? Motion.MoveDuration : 0);

        // Hiding slides first and fades after, so the times add up; showing does both at once.
        return Motion.FadeDuration + (SlidesOut(item) ? Motion.MoveDuration : 0);
    }

    internal readonly record struct Scheduled(Item Item, float StartTime, bool DoShow);
}
