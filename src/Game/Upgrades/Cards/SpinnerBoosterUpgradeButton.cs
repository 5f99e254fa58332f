using Engine.Haptics;
using Engine.Localization;
using Game.Economy;
using Game.UI;
using Game.Upgrades;
using Localization;
using QL.Haptic;
using QL.Sound;

namespace UI.Screens;

/// <summary>Unlocks the booster of a run for diamonds, then makes it stronger. It calls for attention while it can be unlocked.</summary>
public sealed class SpinnerBoosterUpgradeButton : Component
{
    /// <summary>Each purchase sounds a step higher than the last, until the scale begins anew.</summary>
    private const int StepsHeard = 5;

    private Texts texts = null!;
    private AwaitedPurchase next = null!;

    [Inject]
    public BoosterSales Sales { get; set; } = null!;

    public required BoosterCard Card { get; init; }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        next = Card.Object.Add<AwaitedPurchase>();
        // A purchase has a sound of its own.
        Card.Button.Sound = null;
        Card.Button.Clicked += Buy;
    }

    protected override void OnEnabled()
    {
        Sales.Changed += Refresh;
        texts.LanguageChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Refresh;
        texts.LanguageChanged -= Refresh;
    }

    private void Buy()
    {
        if (Sales.IsLocked && Sales.CanPay)
            next.Await(Buy);

        if (!Sales.TryBuy())
            return;

        SoundService.Play(SoundPresetId.Upgrade, pitch: SoundScale.PitchAt((Sales.Level - 1) % StepsHeard));
        HapticService.PlayType(HapticType.Light);
        if (Sales.Level == 1)
            SoundService.Play(SoundPresetId.BoosterUnlock);

        Card.Cheer();
    }

    private void Refresh()
    {
        var isOwned = Sales.Level > 0;
        Card.Level = isOwned ? texts.Get("Generic/LevelShort", ("Level", Sales.Level.ToString(CultureInfo.CurrentCulture))) : "";
        Card.Caption.Text = texts.Get(isOwned ? "Generic/Upgrade" : "Generic/Unlock").ToUpperLocalized();
        Card.Price = Sales.IsComplete ? Price.Maximum : Price.OfUpgrade(Sales.Price, Sales.CanPay);
        Card.IsCalling = !isOwned && Sales.CanBuy;
    }
}
