using Engine.Content;
using Engine.Motion;
using Engine.UI;
using QL.Sound;
using UI.Animation.Currency;
using UI.Screens;

namespace QuestSystem;

/// <summary>Shows the quests of the day, and lets the player claim what they bring.</summary>
public sealed class SpinnerQuestScreenController : Component, IScreenInitializable, IPointerWheel
{
    /// <summary>By then the popup has grown, and its balances lie on those of the idle screen.</summary>
    private const float SecondsToBalances = 0.12f;

    /// <summary>Its icons have left the panel by then, which shows the next reward.</summary>
    private const float SecondsOfGroupReward = 0.7f;

    private const float SecondsToFit = 0.25f;

    /// <summary>The player is back from its chest and shall see what becomes of it.</summary>
    private Quest? paid;

    [Inject]
    public SpinnerQuestManager Quests { get; set; } = null!;

    [Inject]
    public SpinnerQuestClaimHandler Claims { get; set; } = null!;

    public required FittingPanel Panel { get; init; }

    public required ScrollView List { get; init; }

    public required QuestRows Rows { get; init; }

    public required QuestGroupPanel Group { get; init; }

    public required CanvasGroup Balances { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    public void Initialize()
    {
        Balances.Alpha = 0;
        Balances.FadeTo(1, SecondsToBalances).WithDelay(SecondsToBalances).Unscaled();
        Show();
        List.ScrollTo(Rows.Rect);
        if (paid is not null && Rows.Rows.FirstOrDefault(row => row.Quest == paid) is { } row)
            Rows.Retire(row);
        else
            Rows.PlayIntro();

        paid = null;
    }

    /// <summary>Above the list, where nothing else wants the wheel.</summary>
    public void PointerWheel(Vector2 lines) => List.PointerWheel(lines);

    protected override void OnCreated()
    {
        Rows.ClaimPressed += Claim;
        Rows.OpenPressed += ShowWay;
        Group.ClaimButton.Clicked += ClaimGroupReward;
    }

    protected override void OnEnabled()
    {
        SpinnerQuestEvents.ProgressChanged += OnProgress;
        SpinnerQuestEvents.ActiveGroupChanged += OnNewQuests;
        // It may be shown before it opens, to be painted.
        Show();
    }

    protected override void OnDisabled()
    {
        SpinnerQuestEvents.ProgressChanged -= OnProgress;
        SpinnerQuestEvents.ActiveGroupChanged -= OnNewQuests;
    }

    /// <summary>Leaves the player before what the quest asks for: something that lights up, or else the launcher.</summary>
    private void ShowWay(Quest quest)
    {
        GameEvents.CloseScreen.Raise(ScreenType.QuestList);
        World.Get<UserInterface>().Focus.LeadBesideWorld(null);
        SpinnerQuestEvents.HighlightProgressType.Raise(quest.Data.ProgressType, true);
    }

    /// <summary>What waits for the player comes first, and what is over last.</summary>
    private int RankOf(Quest quest) => quest == paid ? 0 : quest.CanClaim ? 1 : quest.IsClaimed ? 3 : 2;

    /// <param name="seconds">To fit the panel to them.</param>
    private void Show(float seconds = 0)
    {
        Rows.Show([.. Quests.Active.OrderBy(RankOf)]);
        Panel.Fit(Rows.Rect.Size.Y, seconds);
        Group.Refresh();
    }

    private void OnNewQuests(int group) => ChangeQuests(delay: 0);

    private void ChangeQuests(float delay) => Rows.Leave(delay, () =>
    {
        SoundService.Play(SoundPresetId.CardFlip);
        Show(SecondsToFit);
        List.ScrollTo(Rows.Rect);
        Rows.PlayIntro();
    });

    private void OnProgress(ProgressType type)
    {
        foreach (var row in Rows.Rows.Where(row => row.Quest?.Data.ProgressType == type))
            row.Refresh();
    }

    private void Claim(SpinnerQuestListItemView row)
    {
        var quest = row.Quest!;
        if (quest.Data.IsPaidFromChest)
        {
            ClaimFromChest(quest).Forget("The chest of a quest");
            return;
        }

        if (!Claims.TryClaim(quest))
            return;

        ShowPayment(quest.Data.RewardType, quest.Data.RewardAmount, row.RewardRect);
        row.Refresh();
        Group.Refresh();
        Rows.Retire(row);
    }

    private void ClaimGroupReward()
    {
        var (type, amount) = (Quests.GroupRewardType, Quests.GroupRewardAmount);
        if (!Claims.TryClaimGroupReward())
            return;

        ShowPayment(type, amount, Group.RewardRect);
        SoundService.Play(SoundPresetId.AllQuests);
        Group.ClaimButton.Interactable = false;
        ChangeQuests(SecondsOfGroupReward);
    }

    private void ShowPayment(RewardType type, double amount, UiRect source)
    {
        (Fly.CurrencyType, Fly.Source) = (type, source);
        Fly.Celebrate(amount, World.Settings<QuestSettings>().MaxFlyIcons);
    }

    /// <summary>Leads to the chest and back to the list, even if that was made anew meanwhile.</summary>
    private async Task ClaimFromChest(Quest quest)
    {
        var isPaid = await Claims.ClaimFromChest(quest);
        if (GameEvents.CurrentScreen != ScreenType.Idle || GameEvents.CurrentPopup != ScreenType.None)
            return;

        paid = isPaid ? quest : null;
        GameEvents.OpenScreen.Raise(ScreenType.QuestList);
    }
}
