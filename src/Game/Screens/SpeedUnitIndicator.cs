/*
 * Writes the unit's name into the label on its own object whenever the unit or the language
 * changes, and once on enabling, to catch up with changes made while it was not listening.
 */
using Engine.Localization;
using Engine.UI;

namespace UI.Screens;

/// <summary>Names the unit in which the player reads speeds.</summary>
public sealed class SpeedUnitIndicator : Component
{
    private Texts texts = null!;

    [Inject]
    public SpeedUnit Unit { get; set; } = null!;

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        Unit.Changed += Show;
        texts.LanguageChanged += Show;
        Show();
    }

    protected override void OnDisabled()
    {
        Unit.Changed -= Show;
        texts.LanguageChanged -= Show;
    }

    private void Show() => Object.Require<Label>().Text = Unit.Name;
}
