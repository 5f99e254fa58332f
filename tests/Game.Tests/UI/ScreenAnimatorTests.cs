/*
 * Checks the schedule and the playing of a ScreenAnimator, which shows and hides the pieces of a
 * screen in turn. Add builds an animator on the canvas, which plays at once unless told otherwise;
 * Play starts one by hand and notes in a shared list whether it ended or was cancelled. Time
 * passes only through the UiWorld, so a test can stop between two frames and look at the place,
 * alpha and pointer blocking of each piece.
 */
using System.Numerics;
using Engine.UI;
using Game.UI;
using Item = Game.UI.ScreenAnimator.Item;

namespace Game.Tests.UI;

public sealed class ScreenAnimatorTests : IDisposable
{
    /// <summary>
    /// Where a piece made by AddPiece rests, measured at its middle with y upwards: 100 + 25 across
    /// and 200 + 25 down.
    /// </summary>
    private static readonly Vector2 Home = new(125, -225);

    private readonly UiWorld ui = new();
    private readonly List<string> ended = [];

    public void Dispose() => ui.Dispose();

    /// <summary>A letter a piece: A after and W with the one before, a number at its own time; h hides, s only fades.</summary>
    [Theory]
    [InlineData("A A A", "0 0.45 0.9")]
    [InlineData("W W A", "0 0 0.45")]
    [InlineData("A Wh A", "0 0 0.75")]
    [InlineData("As A", "0 0.35")]
    [InlineData("Ahs A", "0 0.35")]
    [InlineData("-1 2 W A", "0 2 2 2.45")]
    [InlineData("2 0 A", "2 0 0.45")]
    public void Each_piece_starts_in_its_turn(string pieces, string starts)
    {
        // A piece that slides in takes 0.45 seconds and one that only fades 0.35. An offset of -1
        // counts as 0. In "2 0 A" the last piece follows the one listed just before it, 0 + 0.45,
        // and not the one that starts latest.
        var animator = Add([.. pieces.Split(' ').Select(piece => new Item(AddPiece())
        {
            StartMode = piece[0] switch { 'A' => ItemStartMode.AfterPrevious, 'W' => ItemStartMode.WithPrevious, _ => ItemStartMode.AtOffset },
            StartOffset = float.TryParse(piece, out var offset) ? offset : 0,
            Action = piece.Contains('h') ? ItemAction.Hide : ItemAction.Show,
            HideBehavior = HideBehavior.FadeOnly,
            Direction = piece.Contains('s') ? SlideDirection.None : SlideDirection.FromLeft,
        })]);

        // Only with UseItemActions does the action of each item count; the other plays here force
        // all items one way.
        Assert.Equal(starts, string.Join(' ', animator.BuildSchedule(PlayMode.UseItemActions).Select(static step => MathF.Round(step.StartTime, 3))));
    }

    [Fact]
    public void Pieces_slide_in_from_outside_one_after_the_other_and_out_again()
    {
        var (first, second) = (AddPiece(), AddPiece());
        var animator = Add(
            [new Item(first) { Direction = SlideDirection.FromLeft }, new Item(second) { Direction = SlideDirection.FromTop }]);

        // The play began when the animator was added, and both pieces are already unseen before
        // the first frame.
        Assert.Equal((0, 0), (AlphaOf(first), AlphaOf(second)));
        ui.Run(0.02);
        Assert.InRange(first.AnchoredPosition.X, -1171, -900);
        // This makes 0.45 seconds in all, the moment when the first piece arrives and the second
        // sets off.
        ui.Run(0.43);
        Assert.Equal((Home, 1), (first.AnchoredPosition, AlphaOf(first)));
        ui.Run(0.05);
        Assert.InRange(second.AnchoredPosition.Y, 500, 2104);
        ui.Run(0.45);
        Assert.Equal((Home, 1, false), (second.AnchoredPosition, AlphaOf(second), animator.IsPlaying));

        Play(animator, PlayMode.ForceHide);
        ui.Run(2);
        // The piece leaves to the very place outside the screen that it came from.
        Assert.Equal((new Vector2(-1171, -225), 0, "ended"), (first.AnchoredPosition, AlphaOf(first), ended[0]));
        Assert.False(first.Object.Require<CanvasGroup>().BlocksPointer);
    }

    [Fact]
    public void A_pause_holds_what_moves_and_what_waits()
    {
        var (first, second) = (AddPiece(), AddPiece());
        var animator = Add([new Item(first), new Item(second)]);
        ui.Run(0.2);
        animator.Pause();
        var alpha = AlphaOf(first);
        ui.Run(1);
        // The second piece was due within this second, so its alpha of 0 shows that waiting stands
        // still as well.
        Assert.Equal((alpha, 0), (AlphaOf(first), AlphaOf(second)));

        animator.Resume();
        // Only 0.33 seconds of play have passed now: the first piece is fully visible and the
        // second has yet to start.
        ui.Run(0.13);
        Assert.Equal((1, 0), (AlphaOf(first), AlphaOf(second)));
        ui.Run(0.4);
        Assert.Equal(1, AlphaOf(second));
    }

    [Fact]
    public void A_play_that_is_cancelled_leaves_nothing_that_moves_or_takes_taps_unseen()
    {
        var (first, second) = (AddPiece(), AddPiece());
        var animator = Add([new Item(first) { OnComplete = () => ended.Add("first") }, new Item(second)], playOnEnable: false);
        using var cancellation = new CancellationTokenSource();
        Play(animator, PlayMode.ForceShow, cancellation.Token);
        ui.Run(0.1);
        // A piece that waits for its turn already blocks the pointer, though its alpha is still 0.
        Assert.True(second.Object.Require<CanvasGroup>().BlocksPointer);

        cancellation.Cancel();
        // The cancelled play gets two frames to stop before the alpha is read that must then stay.
        ui.Run(0.02);
        var alpha = AlphaOf(first);
        ui.Run(1);

        Assert.InRange(alpha, 0.1f, 0.9f);
        Assert.Equal((alpha, 0, false), (AlphaOf(first), AlphaOf(second), animator.IsPlaying));
        // The half-shown piece keeps blocking the pointer, as it can be seen. The one that never
        // came lets taps through again.
        Assert.Equal((true, false), (first.Object.Require<CanvasGroup>().BlocksPointer, second.Object.Require<CanvasGroup>().BlocksPointer));
        // The callback of the first piece does not come either, since that piece never got to its
        // end.
        Assert.Equal(["cancelled"], ended);
    }

    [Fact]
    public void A_piece_that_is_shown_while_it_leaves_turns_round()
    {
        var piece = AddPiece();
        var animator = Add([new Item(piece) { Direction = SlideDirection.FromLeft }]);
        ui.Run(1);
        Play(animator, PlayMode.ForceHide);
        ui.Run(0.1);
        var x = piece.AnchoredPosition.X;
        // A new play takes the place of the running one, whose task ends as cancelled.
        Play(animator, PlayMode.ForceShow);
        ui.Run(0.01);
        // One frame later the piece has moved on from where it was, towards home, and has not
        // jumped back to the outside.
        Assert.InRange(piece.AnchoredPosition.X, x, x + 100);
        Assert.Equal(1, AlphaOf(piece));

        ui.Run(0.5);
        Assert.Equal((Home, 1), (piece.AnchoredPosition, AlphaOf(piece)));
        Assert.Equal(["cancelled", "ended"], ended);
    }

    [Fact]
    public void A_screen_that_is_switched_off_in_the_middle_starts_afresh()
    {
        var piece = AddPiece();
        var animator = Add([new Item(piece) { Direction = SlideDirection.FromBottom }]);
        ui.Run(0.1);
        // Switching off puts the piece back at its home with alpha 0, so nothing of the broken
        // play is left for the next start.
        animator.Object.IsActiveSelf = false;
        Assert.Equal((Home, 0, false), (piece.AnchoredPosition, AlphaOf(piece), animator.IsPlaying));

        animator.Object.IsActiveSelf = true;
        Assert.True(animator.IsPlaying);
        // Finish brings the pieces to their end state without waiting for a frame.
        animator.Finish();
        Assert.Equal((Home, 1, false), (piece.AnchoredPosition, AlphaOf(piece), animator.IsPlaying));
    }

    [Fact]
    public void Animators_are_reached_by_name_while_they_are_switched_on()
    {
        UiRect[] pieces = [AddPiece(), AddPiece()];
        var first = Add([new Item(pieces[0])], playOnEnable: false, id: "menu");
        var second = Add([new Item(pieces[1])], playOnEnable: false, id: "menu");
        // When two animators share an id, the one switched on last is found.
        Assert.True(ScreenAnimator.TryGet("menu", out var found) && found == second);
        // The one that goes must not take away the entry of the other, which has the same id.
        first.Object.IsActiveSelf = false;
        Assert.True(ScreenAnimator.TryGet("menu", out found) && found == second);
        first.Object.IsActiveSelf = true;

        var playing = Task.CompletedTask;
        // The group plays one animator after the other: the piece of the second is under way while
        // that of the first, which was switched on again last, still waits.
        ui.World.Run(() => playing = ScreenAnimator.PlayGroupAsync("screen", PlayMode.ForceShow));
        ui.Run(0.2);
        Assert.Equal((0, true), (AlphaOf(pieces[0]), AlphaOf(pieces[1]) > 0));
        ScreenAnimator.PauseGroup("screen");
        ui.Run(1);
        // The task of the whole group stays open during a pause, and completes only after the
        // group goes on.
        Assert.False(playing.IsCompleted);
        ScreenAnimator.ResumeGroup("screen");
        ui.Run(1);
        Assert.Equal((1, 1, true), (AlphaOf(pieces[0]), AlphaOf(pieces[1]), playing.IsCompletedSuccessfully));

        // An id that nobody has gives a task that is already completed, so a caller may await it
        // without asking first.
        Assert.True(ScreenAnimator.HideByIdAsync("nobody").IsCompleted);
        second.Object.Destroy();
        first.Object.Destroy();
        ui.Run(0.01);
        Assert.False(ScreenAnimator.TryGet("menu", out _));
    }

    private static float AlphaOf(UiRect piece) => piece.Object.Require<CanvasGroup>().Alpha;

    private UiRect AddPiece() => ui.Canvas.NewChild("Piece").At(100, 200, 50, 50);

    /// <summary>
    /// The properties are set before the component is added, because adding it can already start
    /// the play.
    /// </summary>
    private ScreenAnimator Add(IReadOnlyList<Item> items, bool playOnEnable = true, string id = "") => ui.Canvas.NewChild("Screen").Object.Add(
        new ScreenAnimator { Items = items, PlayOnEnable = playOnEnable, AnimatorId = id, Group = "screen" });

    /// <summary>
    /// Does not wait for the play: the test has to run the frames that move it on, and reads the
    /// outcome from the list.
    /// </summary>
    private void Play(ScreenAnimator animator, PlayMode mode, CancellationToken cancellation = default) =>
        ui.World.Run(() => PlayAndNote(animator, mode, cancellation).Forget("The play"));

    /// <summary>
    /// Only a cancellation is noted; any other exception leaves this method and goes to Forget.
    /// </summary>
    private async Task PlayAndNote(ScreenAnimator animator, PlayMode mode, CancellationToken cancellation)
    {
        try
        {
            await animator.PlayAsync(mode, cancellation);
            ended.Add("ended");
        }
        catch (OperationCanceledException)
        {
            ended.Add("cancelled");
        }
    }
}
