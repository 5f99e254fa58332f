using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>
/// Tells the player something and waits to be closed. Its panel is as high as that needs. Buttons open it with <see cref="ScreenButtons.OpensInfo"/>.
/// </summary>
public sealed class InfoScreen : Component, IScreenInitializable
{
    /// <summary>Of the panel, which the title covers.</summary>
    private const float Top = 112;

    private const float AroundText = 50;

    public required UiRect Panel { get; init; }

    public required LocalizedLabel Title { get; init; }

    /// <summary>Holds the icon, and makes room for the text where there is none.</summary>
    public required UiRect Stage { get; init; }

    public required Image Icon { get; init; }

    public required Label Text { get; init; }

    public required LocalizedLabel Words { get; init; }

    /// <summary>On a plate of its own.</summary>
    public required Label DiamondPrice { get; init; }

    public void Initialize()
    {
        if (GameEvents.InfoToShow is not { } info)
            return;

        (Title.Term, Words.Term) = (info.Title, info.Text);
        Stage.Object.IsActiveSelf = info.Icon is not null;
        if (info.Icon is not null)
            Icon.Sprite = Parts.Picture(info.Icon, shadow: 8);

        var top = Top + (info.Icon is null ? 0 : Stage.Size.Y + AroundText);
        top = Place(Text.Rect, Text, top);
        var plate = DiamondPrice.Rect.ParentRect!;
        plate.Object.IsActiveSelf = info.HasDiamondPrice;
        if (info.HasDiamondPrice)
            top = Place(plate, DiamondPrice, top, AroundText);

        Panel.Size = Panel.Size with { Y = top };
    }

    /// <summary>Below what is there, as high as its text.</summary>
    /// <returns>Where the next one begins.</returns>
    private float Place(UiRect part, Label text, float y, float aroundText = 0)
    {
        var width = Panel.Size.X - (2 * AroundText);
        // The lines depend on the width.
        part.At(AroundText, y, width, 0);
        var height = text.Measure(Axis.Vertical).Preferred + aroundText;
        part.At(AroundText, y, width, height);
        return y + height + AroundText;
    }
}
