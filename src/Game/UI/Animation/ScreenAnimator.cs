using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>What a play does with the pieces.</summary>
public enum PlayMode
{
    /// <summary>Each does what its <see cref="ScreenAnimator.Item.Action"/> says.</summary>
    UseItemActions = 0,
    ForceShow = 1,
    ForceHide = 2,
}

/// <summary>
/// Brings the pieces of a screen on and off in a choreographed order, in real time. It plays whenever its object is switched on;
/// others reach it by its id or group.
/// </summary>
public sealed partial class ScreenAnimator : UiComponent
{
    /// <summary>All steps of the current play, so that a pause also holds those that wait for their turn.</summary>
    private Sequence? timeline;

    public IReadOnlyList<Item> Items { get; init; } = [];

    public PieceMotion Motion { get; init; } = new();

    public bool PlayOnEnable { get; init; } = true;

    /// <summary>Whether the pieces are unseen until they are shown.</summary>
    public bool ForceInvisibleOnAwake { get; init; } = true;

    /// <summary>Lets <see cref="TestReplay"/> work.</summary>
    public bool TestMode { get; init; } = true;

    public bool IsPlaying => timeline is { IsAlive: true };

    /// <summary>
    /// Ends with the last step. It ends as cancelled when the token, another play or the end of its screen stops it. What an
    /// earlier play has left half way goes on from there.
    /// </summary>
    public async Task PlayAsync(PlayMode mode = PlayMode.UseItemActions, CancellationToken cancellation = default)
    {
        Stop();
        var hasEnded = false;
        timeline = BuildTimeline(BuildSchedule(mode)).OnComplete(() => hasEnded = true);
        await timeline.WaitForEnd(cancellation);
        if (!hasEnded)
            throw new OperationCanceledException("The play was stopped.");
    }

    /// <summary>Shows all, unless there are pieces that hide by themselves: then each does what is its own.</summary>
    public Task ShowAsync(CancellationToken cancellation = default) =>
        PlayAsync(HasAction(ItemAction.Hide) ? PlayMode.UseItemActions : PlayMode.ForceShow, cancellation);

    /// <summary>Hides all, unless there are pieces that show by themselves: then each does what is its own.</summary>
    public Task HideAsync(CancellationToken cancellation = default) =>
        PlayAsync(HasAction(ItemAction.Show) ? PlayMode.UseItemActions : PlayMode.ForceHide, cancellation);

    /// <summary>Holds everything, also what waits for its turn.</summary>
    public void Pause() => timeline?.IsPaused = true;

    public void Resume() => timeline?.IsPaused = false;

    /// <summary>The pieces stay where they are.</summary>
    public void Stop() => timeline?.Kill();

    /// <summary>Brings the current play to its end at once.</summary>
    public void Finish() => timeline?.Kill(complete: true);

    /// <summary>Takes the present places of the pieces for their own, after their layout has changed.</summary>
    public void CaptureFinalPositions()
    {
        foreach (var item in Items)
            item.CapturePlace();
    }

    /// <summary>Plays from the beginning, for those who design the motion.</summary>
    public void TestReplay()
    {
        if (!TestMode)
            return;

        ResetAll();
        PlayAsync().Forget("The replay of a screen's pieces");
    }

    protected override void OnEnabled()
    {
        ResetAll();
        Running.Add(this);
        if (PlayOnEnable)
            PlayAsync().Forget("The entry of a screen's pieces");
    }

    protected override void OnDisabled()
    {
        ResetAll();
        Running.Remove(this);
    }

    private bool HasAction(ItemAction action) => Items.Any(item => item.Action == action);

    private void ResetAll()
    {
        Stop();
        foreach (var item in Items)
            item.Reset(isSeen: !ForceInvisibleOnAwake);
    }

    private Sequence BuildTimeline(List<Scheduled> schedule)
    {
        var sequence = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object);
        foreach (var (item, start, doShow) in schedule)
        {
            if (doShow)
                AddShow(sequence, item, start);
            else
                AddHide(sequence, item, start);

            sequence.InsertCall(start + DurationOf(item, doShow), () => item.OnComplete?.Invoke());
        }

        return sequence.OnEnd(() => schedule.ForEach(static step => step.Item.Settle()));
    }

    private void AddShow(Sequence sequence, Item item, float start)
    {
        // From now on, so that no touch falls through a button that is about to come.
        item.TakesPointer = true;
        var from = Motion.SpawnOffscreenOnShow ? OffscreenPosition(item) : item.Place;
        sequence.InsertCall(start, () => item.Begin(from, alpha: 0));
        if (item.IsMovable)
            sequence.Insert(start, item.MoveTo(item.Place, Motion.MoveDuration).WithEase(Motion.MoveEase));

        sequence.Insert(start, item.FadeTo(1, Motion.FadeDuration).WithEase(Motion.FadeEase));
    }

    private void AddHide(Sequence sequence, Item item, float start)
    {
        sequence.InsertCall(start, () =>
        {
            item.Begin(item.Place, alpha: 1);
            item.TakesPointer = false;
        });
        var fadeStart = start;
        if (SlidesOut(item))
        {
            sequence.Insert(start, item.MoveTo(OffscreenPosition(item), Motion.MoveDuration).WithEase(Motion.MoveEase));
            fadeStart += Motion.MoveDuration;
        }

        sequence.Insert(fadeStart, item.FadeTo(0, Motion.FadeDuration).WithEase(Motion.FadeEase));
    }

    private bool SlidesOut(Item item) => item.IsMovable && (Motion.SlideOutOnHide || item.HideBehavior == HideBehavior.SlideOut);

    private Vector2 OffscreenPosition(Item item)
    {
        if (!item.IsMovable || item.Target.ParentRect is null)
            return item.Place;

        var way = Ui.Space.Window.Size * MathF.Abs(Motion.OvershootScreenFactor);
        return item.Place + (way * item.Direction switch
        {
            SlideDirection.FromLeft => -Vector2.UnitX,
            SlideDirection.FromRight => Vector2.UnitX,
            SlideDirection.FromTop => Vector2.UnitY,
            _ => -Vector2.UnitY,
        });
    }
}
