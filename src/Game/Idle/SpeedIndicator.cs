using Engine.UI;
using Game.UI;

namespace UI.Screens.IdleScreen;

/// <summary>A speed in three digits, which begin as pale zeros. Nothing in the game shows it yet; the gallery does, on its page RUN.</summary>
public sealed class SpeedIndicator : UiComponent
{
    private const float DigitWidth = 66;

    /// <summary>From left to right.</summary>
    public IReadOnlyList<Label> Slots { get; private init; } = [];

    public static SpeedIndicator Add(UiRect parent)
    {
        var plate = parent.AddImage("Speed digits", new BoxSprite(Theme.Ink with { A = 0.8f }, Theme.Navy with { A = 0.8f }, radius: 40)).Rect;
        plate.Size = new Vector2((3 * DigitWidth) + 48, 130);
        return plate.Object.Add(new SpeedIndicator { Slots = [.. Enumerable.Range(0, 3).Select(place => AddSlot(plate, place))] });
    }

    protected override void OnEnabled()
    {
        foreach (var slot in Slots)
            (slot.Color, slot.Text) = (Color.White, "<alpha=#88>0");
    }

    private static Label AddSlot(UiRect plate, int place)
    {
        var slot = plate.AddText($"Slot {place}", "", Theme.Plain(104));
        slot.Rect.At(24 + (place * DigitWidth), 0, DigitWidth, 130);
        return slot;
    }
}
