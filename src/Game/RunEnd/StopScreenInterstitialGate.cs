using Kestrun.Whirlix;
using Scriptables;

namespace Game.RunEnd;

/// <summary>Spares beginners the adverts after runs, until they have bought some upgrades or won their first level.</summary>
public sealed class StopScreenInterstitialGate(GameSetttingsSO settings, IFirstLevelUpgradeTotal upgrades, ISpinnerFunnelService levels)
{
    private const string Key = "StopScreenInterstitialUnlocked";

    /// <summary>For good, once it is so.</summary>
    public bool IsUnlocked => SaveStore.LoadOrNew<int>(Key) == 1;

    public void TryUnlock()
    {
        if (IsUnlocked)
            return;

        if (levels.GetCurrentFunnelLevel() > 1 || upgrades.GetFirstLevelUpgradeTotal() >= settings.GetStopScreenInterstitialMinLevel1UpgradeTotal())
            SaveStore.Save(Key, 1);
    }
}
