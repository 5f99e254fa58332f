/*
 * Works out the badge of the button anew whenever progress changes, a quest is claimed or the
 * active group changes, and once on enabling, since events raised while it was disabled went
 * unheard.
 */
using Game.UI;

namespace QuestSystem;

/// <summary>Marks the button of the quests while a reward waits behind it.</summary>
public sealed class SpinnerQuestListButtonPresenter : Component
{
    [Inject]
    public SpinnerQuestManager Quests { get; set; } = null!;

    public required IconButton Button { get; init; }

    protected override void OnEnabled()
    {
        SpinnerQuestEvents.ProgressChanged += OnProgressChanged;
        SpinnerQuestEvents.QuestClaimed += OnQuestClaimed;
        SpinnerQuestEvents.ActiveGroupChanged += OnActiveGroupChanged;
        RefreshNotification();
    }

    protected override void OnDisabled()
    {
        SpinnerQuestEvents.ProgressChanged -= OnProgressChanged;
        SpinnerQuestEvents.QuestClaimed -= OnQuestClaimed;
        SpinnerQuestEvents.ActiveGroupChanged -= OnActiveGroupChanged;
    }

    private void OnProgressChanged(ProgressType type) => RefreshNotification();

    private void OnQuestClaimed(Quest quest) => RefreshNotification();

    private void OnActiveGroupChanged(int group) => RefreshNotification();

    /// <summary>
    /// Once every quest is claimed the reward for all may still wait, so both are asked. An empty
    /// list gives no badge, as neither condition holds then.
    /// </summary>
    private void RefreshNotification() =>
        Button.Badge = Quests.CanClaimGroupReward || Quests.Active.Any(static quest => quest.CanClaim) ? "!" : "";
}
