/*
 * Shows two rows of pieces, each moved by its own ScreenAnimator, with buttons to play them.
 * AddDirections and AddStarts describe the pieces and hand the animator to AddScreen, which adds
 * its buttons and puts it into the scene. A row's SHOW and HIDE find the animator by its id,
 * REPLAY and STOP call it directly, and the lowest row reaches both through their common group.
 */
using Engine.UI;
using Game.UI;
using Item = Game.UI.ScreenAnimator.Item;

namespace Game.Debug.Gallery;

/// <summary>The pieces of two screens, which come and go from all sides and in every order, each screen alone or both as a group.</summary>
internal static class PiecesPage
{
    /// <summary>
    /// The group that both animators carry. The buttons in the lowest row play, pause and resume by
    /// this name, so an animator with another group would not follow them.
    /// </summary>
    private const string Both = "gallery";

    public static void Build(UiRect page)
    {
        page.AddTitle("PIECES");
        AddDirections(page, 330);
        AddStarts(page, 830);
        var group = AddRow(page, 1330, "Both");
        AddButton(group, "SHOW", 0).Clicked += static () => Start(ScreenAnimator.PlayGroupAsync(Both, PlayMode.ForceShow));
        AddButton(group, "HIDE", 1).Clicked += static () => Start(ScreenAnimator.PlayGroupAsync(Both, PlayMode.ForceHide));
        AddButton(group, "PAUSE", 2).Clicked += static () => ScreenAnimator.PauseGroup(Both);
        AddButton(group, "RESUME", 3).Clicked += static () => ScreenAnimator.ResumeGroup(Both);
    }

    /// <summary>
    /// One piece for each side, and one without a direction in the middle. The pieces are made
    /// while the list is written, so they are on the page before the animator is added.
    /// </summary>
    private static void AddDirections(UiRect page, float y) => AddScreen(page, y, new ScreenAnimator
    {
        AnimatorId = "directions",
        Group = Both,
        Items =
        [
            new Item(AddPiece(page, "LEFT", Tone.Red, 0, y)) { Direction = SlideDirection.FromLeft },
            new Item(AddPiece(page, "TOP", Tone.Purple, 1, y)) { Direction = SlideDirection.FromTop },
            new Item(AddPiece(page, "FADE", Tone.Grey, 2, y)),
            new Item(AddPiece(page, "BOTTOM", Tone.Green, 3, y)) { Direction = SlideDirection.FromBottom },
            new Item(AddPiece(page, "RIGHT", Tone.Yellow, 4, y)) { Direction = SlideDirection.FromRight },
        ],
    });

    /// <summary>All from above, so that one sees when.</summary>
    private static void AddStarts(UiRect page, float y) => AddScreen(page, y, new ScreenAnimator
    {
        AnimatorId = "starts",
        Group = Both,
        Motion = new PieceMotion { SlideOutOnHide = false },
        Items =
        [
            new Item(AddPiece(page, "FIRST", Tone.Red, 0, y)) { Direction = SlideDirection.FromTop },
            new Item(AddPiece(page, "WITH IT", Tone.Red, 1, y))
            {
                Direction = SlideDirection.FromTop,
                StartMode = ItemStartMode.WithPrevious,
                HideBehavior = HideBehavior.FadeOnly,
            },
            new Item(AddPiece(page, "AFTER", Tone.Purple, 2, y)) { Direction = SlideDirection.FromTop },
            new Item(AddPiece(page, "LEAVES", Tone.Grey, 3, y)) { Direction = SlideDirection.FromTop, Action = ItemAction.Hide },
            new Item(AddPiece(page, "AT 3 s", Tone.Green, 4, y))
            {
                Direction = SlideDirection.FromTop,
                StartMode = ItemStartMode.AtOffset,
                StartOffset = 3,
            },
        ],
    });

    private static void AddScreen(UiRect page, float y, ScreenAnimator animator)
    {
        // The buttons look the animator up by this id, so each screen on the page needs one of its
        // own.
        var id = animator.AnimatorId;
        var buttons = AddRow(page, y + 170, id);
        AddButton(buttons, "SHOW", 0).Clicked += () => Start(ScreenAnimator.PlayByIdAsync(id, PlayMode.ForceShow));
        AddButton(buttons, "HIDE", 1).Clicked += () => Start(ScreenAnimator.PlayByIdAsync(id, PlayMode.ForceHide));
        AddButton(buttons, "REPLAY", 2).Clicked += animator.TestReplay;
        AddButton(buttons, "STOP", 3).Clicked += animator.Stop;
        // The animator sits on the row of buttons and not on the pieces. The buttons are not among
        // its items, so they stay while the pieces are hidden.
        buttons.Object.Add(animator);
    }

    private static UiRect AddPiece(UiRect page, string word, Tone tone, int place, float y)
    {
        var piece = Block.Add(page, word, tone);
        // Steps of 200 with pieces 184 wide leave gaps of 16. The five centres run from 140 to
        // 940.
        piece.Rect.Around(140 + (place * 200), y, 184, 130);
        piece.Face.AddText("Word", word, Theme.Text(38));
        return piece.Rect;
    }

    /// <summary>
    /// Takes the middle of the row: y = 1330 gives a row from 1264 to 1396. The buttons in it are
    /// centred at half its height, 66.
    /// </summary>
    private static UiRect AddRow(UiRect page, float y, string name) => page.NewChild(name).At(0, y - 66, CanvasSpace.Width, 132);

    /// <summary>
    /// Four places with centres at 165, 415, 665 and 915, and gaps of 14 between the buttons.
    /// </summary>
    private static Button AddButton(UiRect row, string word, int place) =>
        row.AddButton(word, 165 + (place * 250), 66, width: 236);

    /// <summary>
    /// A click handler can't wait for the play, so the task is let go here under a name.
    /// </summary>
    private static void Start(Task play) => play.Forget("A play of the gallery");
}
