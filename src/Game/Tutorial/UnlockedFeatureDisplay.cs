using Engine.UI;
using Game.UI;

namespace UI.Rewards;

/// <summary>How a newly unlocked feature is shown.</summary>
/// <param name="Sprite">One of content/icons.</param>
/// <param name="Description">The term of its caption.</param>
/// <param name="Position">From the middle of its place.</param>
public sealed record TutorialVisualMapping(string Sprite, string Description, Vector2 Position, Vector2 Size);

/// <summary>Shows a feature that the player has just unlocked. Nothing in the game shows it yet; the gallery does, on its page TUTORIAL.</summary>
public sealed class UnlockedFeatureDisplay : UiComponent
{
    private Image icon = null!;
    private LocalizedLabel featureName = null!;

    /// <summary>As large as a reward: the picture, with its caption below.</summary>
    public static UnlockedFeatureDisplay Add(UiRect parent)
    {
        var display = parent.NewChild("Unlocked feature");
        var icon = display.NewChild<Image>("Icon");
        (icon.KeepsAspect, icon.IsHitTarget) = (true, false);
        var name = display.AddText("Name", "", Theme.Text(56));
        name.SmallestSize = 30;
        name.Rect.Hang(new Vector2(0.5f, 0), 0, -40, 420, 80);
        return display.Object.Add(new UnlockedFeatureDisplay { icon = icon, featureName = name.Says("", isUpperCase: true) });
    }

    public void Show(TutorialVisualMapping mapping)
    {
        icon.Sprite = Parts.Picture(mapping.Sprite, shadow: 6);
        icon.Rect.Hang(new Vector2(0.5f), mapping.Position.X, mapping.Position.Y, mapping.Size.X, mapping.Size.Y);
        featureName.Term = mapping.Description;
    }
}
