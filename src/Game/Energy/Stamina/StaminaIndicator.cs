using Engine.UI;
using Game.UI;

namespace UI.Screens.IdleScreen;

/// <summary>
/// A bar for strength that is used and comes back, over a row for what is spent at once. All are empty whenever it appears.
/// Nothing in the game shows it yet; the gallery does, on its page ENERGY.
/// </summary>
public sealed class StaminaIndicator : UiComponent
{
    private const int Instants = 3;
    private const float Gap = 16;

    public Image StaminaFiller { get; private init; } = null!;

    /// <summary>Each is off until it is needed.</summary>
    public IReadOnlyList<InstantStaminaIndicator> InstantStaminaIndicators { get; private init; } = [];

    public static StaminaIndicator Add(UiRect parent, float width)
    {
        var rect = parent.NewChild("Stamina");
        rect.Size = new Vector2(width, 116);
        var track = rect.AddImage("Track", new PillSprite(0.8f)).Rect.At(0, 0, width, 60);
        var each = (width - ((Instants - 1) * Gap)) / Instants;
        return rect.Object.Add(new StaminaIndicator
        {
            StaminaFiller = AddFiller(track, "Filler", Parts.GoldenBar(23)),
            InstantStaminaIndicators =
                [.. Enumerable.Range(0, Instants).Select(i => InstantStaminaIndicator.Add(rect, i * (each + Gap), 76, each))],
        });
    }

    internal static Image AddFiller(UiRect track, string name, Sprite sprite)
    {
        var filler = track.AddImage(name, sprite);
        filler.Rect.Fill(7, 7, 7, 7);
        filler.Fill = FillKind.FromLeft;
        return filler;
    }

    protected override void OnEnabled()
    {
        StaminaFiller.FillAmount = 0;
        foreach (var instant in InstantStaminaIndicators)
        {
            instant.SetFill(main: 0, effect: 1);
            instant.Object.IsActiveSelf = false;
        }
    }
}
