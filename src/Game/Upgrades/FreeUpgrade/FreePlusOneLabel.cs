using Engine.Localization;
using Engine.UI;
using Game.UI;
using Localization;

namespace Game.Upgrades;

/// <summary>Says in the player's language that one level more costs nothing, with or without a film beside it.</summary>
public sealed class FreePlusOneLabel : Component
{
    private Texts texts = null!;
    private IconNumber line = null!;

    public static void Add(UiRect face, float textSize, float filmSize = 0)
    {
        var line = IconNumber.Add(face.NewChild("Word").Fill(left: 8, right: 8), "film", filmSize, Theme.Text(textSize), gap: 4, shadow: 3);
        line.Icon.Object.IsActiveSelf = filmSize > 0;
        line.Object.Add(new FreePlusOneLabel { line = line });
    }

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        texts.LanguageChanged += Show;
        Show();
    }

    protected override void OnDisabled() => texts.LanguageChanged -= Show;

    private void Show() => line.Show($"{texts.Get("Shop/Free").ToUpperLocalized()} +1");
}
