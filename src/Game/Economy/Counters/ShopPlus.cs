/*
 * Opens a shop section from a pill's plus, which shows only while IsAllowed and IsKnown both hold.
 * Show works this out again on enabling, when IsAllowed is set and after a tutorial.
 */
using Game.UI;
using Scriptables;
using UI.Screens;

namespace Game.Economy;

/// <summary>Lets a pill's plus lead to the shop.</summary>
public sealed class ShopPlus : Component
{
    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public required CurrencyPill Pill { get; init; }

    public required ShopSectionType Section { get; init; }

    /// <summary>
    /// The initial true goes straight to the field without running the setter, so Show isn't called
    /// during construction.
    /// </summary>
    public bool IsAllowed
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    /// <summary>Coins are for sale once the player knows what to do with them.</summary>
    private bool IsKnown =>
        Section != ShopSectionType.Soft
        || Settings.ShouldSkipTutorials
        || GameEvents.IsTutorialCompleted?.Invoke(TutorialType.TabDependentTuning) == true;

    protected override void OnCreated() => Pill.More!.OpensShop(Section);

    protected override void OnEnabled()
    {
        GameEvents.TutorialCompleted += OnTutorialCompleted;
        Show();
    }

    protected override void OnDisabled() => GameEvents.TutorialCompleted -= OnTutorialCompleted;

    /// <summary>
    /// Whichever tutorial it was, IsKnown asks for the one that matters.
    /// </summary>
    private void OnTutorialCompleted(TutorialType tutorial) => Show();

    private void Show() => Pill.HasMore = IsAllowed && IsKnown;
}
