using Engine.Content;
using Engine.Localization;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Localization;
using Scriptables;

namespace QuestSystem;

/// <summary>A quest with its picture, how far it has come, and what it brings. It stands in the list, and comes alone as a message.</summary>
public sealed class SpinnerQuestListItemView : UiComponent
{
    public const float Width = 842;
    public const float Height = 168;

    private const float TextLeft = 164;
    private const float RewardMiddle = 726;
    private const float PopSeconds = 0.3f;
    private const float IconSize = 84;

    private static readonly Color PanelLight = Color.FromHex("F5FAFE");

    private Sprite plate = null!;
    private Image background = null!;
    private Image icon = null!;
    private LocalizedLabel title = null!;
    private ProgressBar bar = null!;
    private Label count = null!;
    private Label completed = null!;
    private Block claim = null!;
    private IconNumber reward = null!;
    private Image coins = null!;
    private Image tick = null!;

    [Inject]
    public QuestProgressFormat Format { get; set; } = null!;

    [Inject]
    public UISpriteMappingSO Icons { get; set; } = null!;

    [Inject]
    public SpinnerQuestVisualMappingSO Looks { get; set; } = null!;

    [Inject]
    public IRewardScaler? Amounts { get; set; }

    [Inject]
    public ISoftCurrencyGrantService? Coins { get; set; }

    /// <summary>Null before one is shown.</summary>
    public Quest? Quest { get; private set; }

    /// <summary>There once the quest is done.</summary>
    public Button ClaimButton { get; private set; } = null!;

    /// <summary>Where the reward flies from.</summary>
    public UiRect RewardRect => reward.Icon.Rect;

    /// <param name="rim">Of the edge around the row.</param>
    public static SpinnerQuestListItemView Add(UiRect parent, float rim = 0)
    {
        var plate = new BoxSprite(Theme.RowPlate, radius: 36, rim: rim);
        var background = parent.AddImage("Quest", plate, isHitTarget: true);
        var row = background.Rect;
        row.Size = new Vector2(Width, Height);
        row.AddImage("Tile", new BoxSprite(Color.White, radius: 28)).Rect.Around(82, 84, 124, 124);
        var icon = row.AddIcon("quest", shadow: 3);
        icon.Rect.Around(82, 84, 112, 112);
        var title = AddLine(row, "Title", Theme.Row(42), 12);
        var bar = ProgressBar.Add(row, "Progress", 48);
        bar.Rect.At(TextLeft, 90, 456, 50);
        var count = bar.Rect.AddText("Count", "", Theme.Text(38));
        count.SmallestSize = 24;
        var completed = AddLine(row, "Completed", Theme.Plain(42) with { Color = Color.FromHex("1E9A35") }, 86);
        completed.Says("Generic/Completed", isUpperCase: true);
        var claim = Block.Add(row, "Claim", Tone.Green, radius: 24, lip: 9, rim: 5);
        claim.Rect.At(TextLeft + 2, 80, 456, 72);
        // The whole row can be pressed.
        claim.Rect.AddTouch(x: TextLeft + 2, top: 80, bottom: 16);
        var button = claim.AddControl<QLButton>();
        (button.FocusArea, button.IsMain) = (row, true);
        var word = claim.Face.AddText("Text", "", Theme.Text(40));
        word.SmallestSize = 24;
        word.Rect.Fill(20, 0, 20);
        word.Says("Generic/ClaimReward", isUpperCase: true);
        var place = row.NewChild("Reward").Around(RewardMiddle, 84, 196, 100);
        var coins = row.AddIcon("coins");
        coins.Rect.Around(RewardMiddle, 84, 128, 128);
        var tick = row.AddIcon("done");
        tick.Rect.Around(RewardMiddle, 84, 96, 96);
        return row.Object.Add(new SpinnerQuestListItemView
        {
            plate = plate,
            background = background,
            icon = icon,
            title = title.Says(""),
            bar = bar,
            count = count,
            completed = completed,
            claim = claim,
            ClaimButton = button,
            reward = IconNumber.Add(place, "diamond", IconSize, Theme.Text(60), gap: 6, shadow: 3),
            coins = coins,
            tick = tick,
        });
    }

    public void Show(Quest quest)
    {
        if (Quest != quest)
            ClaimButton.ForgetFocus();

        Quest = quest;
        icon.Sprite = Parts.Picture(FindIcon(quest.Data), shadow: 3);
        title.Format = text => Looks.FormatColoredHeader(text, quest.Data.ColorValue);
        title.Term = quest.Data.FindTitle(World.Get<Texts>());
        Refresh();
    }

    /// <summary>With the bar also once the quest is done. There is nothing to press in a message.</summary>
    public void ShowAsToast(Quest quest, double progress)
    {
        Show(quest);
        ShowProgress(progress);
        (bar.Object.IsActiveSelf, claim.Object.IsActiveSelf, background.Sprite) = (true, false, plate);
    }

    /// <summary>After its quest has advanced or was claimed.</summary>
    public void Refresh()
    {
        if (Quest is null)
            return;

        var (canClaim, isClaimed) = (Quest.CanClaim, Quest.IsClaimed);
        ShowProgress(Quest.Progress);
        bar.Object.IsActiveSelf = !canClaim && !isClaimed;
        claim.Object.IsActiveSelf = canClaim;
        completed.Object.IsActiveSelf = isClaimed;
        background.Sprite = isClaimed ? GoldenPlate(World.Settings<QuestSettings>().ClaimedRowAlpha) : canClaim ? GoldenPlate() : plate;
        // A message doesn't beat, and leads to the list.
        Object.Get<ScaleAnimation>()?.Enabled = canClaim;
        Object.Get<Button>()?.Interactable = !canClaim && !isClaimed;
        ShowReward(Quest.Data, isClaimed);
    }

    /// <summary>Only the bar and its number, at most up to the target.</summary>
    public void ShowProgress(double value)
    {
        bar.Value = (float)Math.Min(value / Quest!.TargetValue, 1);
        count.Text = Format.DisplayText(Quest, value);
    }

    /// <summary>In place of the number.</summary>
    public void ShowNote(string term) => count.Text = LocalizationHelpers.Translate(term) ?? "";

    /// <summary>Once it was claimed.</summary>
    public void PopCheckMark()
    {
        tick.Transform.LocalScale = Vector3.Zero;
        tick.Transform.ScaleTo(1, PopSeconds).WithEase(Ease.OutBack).Unscaled();
    }

    /// <param name="strength">How much of its colour it keeps. Nothing shines through, since claimed rows slide behind each other.</param>
    private static BoxSprite GoldenPlate(float strength = 1) => new(
        Color.Lerp(PanelLight, Color.FromHex("FFF6C9"), strength), Color.Lerp(PanelLight, Color.FromHex("FFDF6B"), strength), radius: 36);

    private static Label AddLine(UiRect row, string name, TextStyle style, float top)
    {
        var line = row.AddText(name, "", style);
        (line.Alignment, line.SmallestSize) = (new Vector2(0, 0.5f), 28);
        line.Rect.At(TextLeft, top, 484, 56);
        return line;
    }

    private string FindIcon(SpinnerQuestData quest) =>
        quest.Icon.Length > 0 ? quest.Icon : Looks.GetTaskIcon(quest.QuestID) ?? Icons.GetChallengeIcon(quest.ProgressType);

    private double CoinsInChest() => Coins?.Compute(Amounts?.QuestMoneyAmount ?? 0, SoftCurrencyGrantContext.Chest).GrantedAmount ?? 0;

    /// <summary>Coins are as many as a chest holds just now, which changes with each upgrade. Where nobody knows that, they are a heap.</summary>
    private void ShowReward(SpinnerQuestData quest, bool isClaimed)
    {
        var inChest = quest.IsPaidFromChest && World.Settings<QuestSettings>().CountsCoins ? CoinsInChest() : 0;
        var isHeap = quest.IsPaidFromChest && inChest == 0;
        tick.Object.IsActiveSelf = isClaimed;
        coins.Object.IsActiveSelf = !isClaimed && isHeap;
        reward.Object.IsActiveSelf = !isClaimed && !isHeap;
        reward.ShowIcon(Icons.GetRewardSprite(quest.RewardType), IconSize);
        reward.Show(inChest > 0 ? NumberFormatter.Format(inChest) : GameUtility.RewardAmountLabel(quest.RewardType, quest.RewardAmount));
    }
}
