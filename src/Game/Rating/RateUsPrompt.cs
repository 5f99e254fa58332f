using BrenvicV3;
using Engine.Preferences;
using Game.Interruptions;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using QuestSystem;
using Tutorial.Managers;

namespace Game.Rating;

/// <summary>
/// Asks each player for a rating, once ever: after the first upgrade that changed how a device looks, as soon as nothing else happens on the idle
/// screen. Whoever had such upgrades before is never asked.
/// </summary>
public sealed class RateUsPrompt : IDisposable
{
    private const string AskedKey = "RateUsShownAfterFirstVisualUpgrade";

    private const string DueKey = "RateUsDue";

    /// <summary>Tutorials and quests need less, so they come first.</summary>
    private const double PauseSeconds = 1.5;

    private readonly GameWorld world;
    private readonly PreferenceStore preferences;
    private readonly IUpgradeablePartsProfileProvider profiles;
    private readonly TutorialManager tutorials;
    private readonly PlayerPause pause;
    private readonly CancellationTokenSource end = new();

    public RateUsPrompt(
        GameWorld world, PreferenceStore preferences, IUpgradeablePartsProfileProvider profiles, TutorialManager tutorials, IdlePause idle)
    {
        (this.world, this.preferences, this.profiles, this.tutorials) = (world, preferences, profiles, tutorials);
        pause = new PlayerPause(world, idle, PauseSeconds);
        GameEvents.ReloadLevelData += LeaveOldPlayersAlone;
        GameEvents.UpgradePresentationBusyChanged += FollowPresentations;
        if (IsDue)
            AskAtPause().Forget("Asking for a rating");
    }

    /// <summary>The player has the new part, but the moment to ask has not come yet. It may come after another start.</summary>
    private bool IsDue => !IsAsked && preferences.GetInt(DueKey) == 1;

    private bool IsAsked => preferences.GetInt(AskedKey) == 1;

    private bool HasVisibleUpgrade =>
        Changes(profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel())
            || Changes(profiles.GetLauncherProfile(), profiles.GetLauncherUpgradeLevel());

    public void Dispose()
    {
        end.Cancel();
        end.Dispose();
        GameEvents.ReloadLevelData -= LeaveOldPlayersAlone;
        GameEvents.UpgradePresentationBusyChanged -= FollowPresentations;
    }

    private static bool Changes(UpgradeablePartsProfileSO profile, int level) => UpgradeSlotDiff.Compute(profile, 0, level).HasChanges;

    private void LeaveOldPlayersAlone()
    {
        if (!IsDue && !IsAsked && HasVisibleUpgrade)
            RememberAsked();
    }

    private void FollowPresentations(bool isBusy)
    {
        if (isBusy || IsDue || IsAsked || !HasVisibleUpgrade)
            return;

        preferences.SetInt(DueKey, 1);
        AskAtPause().Forget("Asking for a rating");
    }

    private async Task AskAtPause()
    {
        // What the new part brings still flies to its counter.
        pause.Restart();
        await world.Tasks.Until(() => !IsDue || IsTimeToAsk(), end.Token);
        if (!IsDue)
            return;

        RememberAsked();
        BrenvicAPI.ShowRateUsPopUp();
    }

    private bool IsTimeToAsk() =>
        pause.HasLasted && BrenvicAPI.IsInitialized && !tutorials.IsBusy && world.FindFirst<SpinnerQuestTracker>()?.HasNews != true;

    private void RememberAsked()
    {
        preferences.SetInt(AskedKey, 1);
        SaveStore.WriteNow();
    }
}
