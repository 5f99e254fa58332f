using Engine.Content;
using Engine.UI;

namespace Game.UI;

/// <summary>How pieces of the game's screens come in whenever their object is switched on.</summary>
public static class QuickEntry
{
    public static void BringsIn(
        this SceneObject owner, params IEnumerable<(UiRect Piece, SlideDirection From)> pieces) => owner.Add(new ScreenAnimator
    {
        Motion = owner.World.Settings<InterfaceMotionSettings>().Pieces,
        Items = [.. pieces.Select(static piece =>
            new ScreenAnimator.Item(piece.Piece) { Direction = piece.From, StartMode = ItemStartMode.AtOffset })],
    });
}
