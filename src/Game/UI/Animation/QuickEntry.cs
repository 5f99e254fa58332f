using Engine.UI;

namespace Game.UI;

/// <summary>
/// How pieces of the game's screens come in whenever their object is switched on: a short way and close together, so that nobody waits
/// for them and a tap in haste meets them.
/// </summary>
public static class QuickEntry
{
    private const float Stagger = 0.04f;

    public static void BringsIn(
        this SceneObject owner, params IEnumerable<(UiRect Piece, SlideDirection From)> pieces) => owner.Add(new ScreenAnimator
    {
        FadeDuration = 0.15f,
        MoveDuration = 0.3f,
        OvershootScreenFactor = 0.05f,
        Items =
        [
            .. pieces.Select(static (piece, index) => new ScreenAnimator.Item(piece.Piece)
            {
                Direction = piece.From,
                StartMode = ItemStartMode.AtOffset,
                StartOffset = index * Stagger,
            }),
        ],
    });
}
