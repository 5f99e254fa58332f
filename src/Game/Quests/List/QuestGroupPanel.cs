/*
 * Builds and updates the plate that sums up the quests of the day. Add makes the parts once and
 * hands them to the component. Refresh copies the state of the quest manager into them and has to
 * be called from outside after a change, as the panel listens to no quest event itself.
 * FrameUpdate runs apart from that: it drives only the countdown, and raises an event when the
 * time left jumps up.
 */
using Engine.Content;
using Engine.UI;
using Game.UI;
using Localization;
using Scriptables;

namespace QuestSystem;

/// <summary>All quests of the day together: how many are done, what that brings, and when there are new ones.</summary>
public sealed class QuestGroupPanel : UiComponent, IFrameUpdate
{
    private const float IconSize = 132;

    private ProgressBar bar = null!;
    private Label count = null!;
    private Label time = null!;
    private Block claim = null!;
    private SceneObject hollow = null!;
    private Image mark = null!;
    private UiMaskedShineSweep shine = null!;
    private ScaleAnimation beat = null!;
    private IconNumber reward = null!;
    /// <summary>
    /// The whole second that the text shows. At -1 none is shown yet, so the next frame writes the
    /// text whatever the time is.
    /// </summary>
    private int shownSecond = -1;

    [Inject]
    public SpinnerQuestManager Quests { get; set; } = null!;

    [Inject]
    public QuestDay Day { get; set; } = null!;

    [Inject]
    public UISpriteMappingSO Icons { get; set; } = null!;

    /// <summary>Can be used once all are done.</summary>
    public Button ClaimButton { get; private set; } = null!;

    /// <summary>Where the reward flies from.</summary>
    public UiRect RewardRect => reward.Icon.Rect;

    public static QuestGroupPanel Add(UiRect parent, float x, float y)
    {
        var plate = parent.AddImage("All quests", new BoxSprite(Tone.Purple.Top, Tone.Purple.Bottom, radius: 44, rim: 6)).Rect;
        plate.At(x, y, SpinnerQuestListItemView.Width, 226);
        plate.AddImage("Gloss", new BoxSprite(Color.White with { A = 0.16f }, radius: 36)).Rect.Fill(10, 8, 10, 148);
        var name = AddLine(plate, "Name", 50, 40, 16, 470);
        name.Says("Quest/All", isUpperCase: true);
        var bar = ProgressBar.Add(plate, "Progress", 60);
        bar.Rect.At(40, 86, 470, 60);
        plate.AddIcon("clock", shadow: 0).Rect.Around(62, 184, 44, 44);
        var time = AddLine(plate, "Time", 36, 100, 152, 400);
        time.Color = Color.FromHex("E7DAFF");

        var place = plate.NewChild("Reward").Around(683, 113, 278, 178);
        var hollow = place.AddImage("Hollow", new BoxSprite(Theme.Ink with { A = 0.34f }, radius: 38)).Rect.Fill(4, 4, 4, 4);
        var claim = Block.Add(place, "Claim", Tone.Yellow, radius: 40, lip: 14, rim: 6);
        claim.Rect.Fill();
        // While it pays it stays as it is.
        claim.TurnsGrey = false;
        var settings = parent.World.Settings<QuestSettings>();
        var shine = UiMaskedShineSweep.Add(claim.Face, new BoxSprite(Color.White, radius: 40), motion: new ShineMotion
        {
            SweepDuration = settings.GroupClaimShineHalfDuration,
            SweepEase = settings.GroupClaimShineEase,
            LoopDelay = settings.GroupClaimShineLoopDelay,
            OverflowPadding = settings.GroupClaimShineOverflowPadding,
        });
        // Centred at 260 with a width of 76, it reaches to 298 and so juts out 20 beyond the
        // place, which is 278 wide.
        var mark = place.AddIcon("lock");
        mark.Rect.Around(260, 16, 76, 76);
        return plate.Object.Add(new QuestGroupPanel
        {
            bar = bar,
            count = bar.Rect.AddText("Count", "", Theme.Text(42)),
            time = time,
            claim = claim,
            ClaimButton = claim.AddControl<QLButton>(),
            hollow = hollow.Object,
            mark = mark,
            shine = shine,
            beat = place.Object.Add(new ScaleAnimation
            {
                Max = settings.GroupClaimBeatScale, Seconds = settings.GroupClaimBeatHalfDuration, Ease = settings.GroupClaimBeatEase,
            }),
            reward = IconNumber.Add(claim.Face.NewChild("Amount").Fill(14, 0, 14), "diamond", IconSize, Theme.Text(66), gap: -8),
        });
    }

    public void Refresh()
    {
        // Only claimed quests count, not those that merely reached their target: 2 claimed of 5
        // give 2/5 and a bar at 0.4. Without quests the bar is set to 0, since 0/0 would be NaN.
        var (done, all) = (Quests.Active.Count(static quest => quest.IsClaimed), Quests.Active.Count);
        bar.Value = all > 0 ? (float)done / all : 0;
        count.Text = $"{done}/{all}";
        ShowReward(Quests.GroupRewardAmount);
        var canClaim = Quests.CanClaimGroupReward;
        ClaimButton.Interactable = canClaim;
        // Only the image of the block is switched off, not its object, because the amount hangs
        // below the block's face and must be seen while the reward is locked too.
        claim.Object.Require<Image>().Enabled = beat.Enabled = shine.Object.IsActiveSelf = canClaim;
        hollow.IsActiveSelf = mark.Object.IsActiveSelf = !canClaim;
        // The button has a lip below its face, the hollow has none.
        reward.Rect.Fill(top: canClaim ? 0 : claim.Rect.Size.Y - claim.Face.Size.Y);
        // The mark is hidden while the reward can be claimed, so "done" is seen only after the
        // reward for all was taken. An empty list keeps the lock, although 0 equals 0.
        mark.Sprite = Parts.Picture(all > 0 && done == all ? "done" : "lock");
    }

    /// <summary>
    /// The time left normally falls, so a value more than one second above the shown one means a
    /// new countdown: 3 shown and 86399 left raises the event, 10 shown and 10.9 left returns
    /// early. It is also raised when 0 was shown because the day was unknown and the time then
    /// becomes known.
    /// </summary>
    public void FrameUpdate()
    {
        var left = Day.TimeUntilDailyReset;
        if ((int)left.TotalSeconds == shownSecond)
            return;

        // It begins anew.
        if (shownSecond >= 0 && left.TotalSeconds > shownSecond + 1)
            SpinnerQuestEvents.DailyResetTimerElapsed.Raise();

        shownSecond = (int)left.TotalSeconds;
        // Less than a second counts as zero, and so does a day that is not known yet. Both show
        // zero minutes.
        time.Text = shownSecond > 0 ? GameUtility.FormatDurationShort(left) : $"0{LocalizationHelpers.Translate("Generic/MinuteAbr")}";
    }

    /// <summary>
    /// Starting from -1 also means that a day which turned while the panel was disabled is not told
    /// as a reset here.
    /// </summary>
    protected override void OnEnabled()
    {
        // The language may be another.
        shownSecond = -1;
        FrameUpdate();
    }

    /// <summary>
    /// Long translations may shrink to 60% of the size, so the name goes from 50 down to 30 at the
    /// least.
    /// </summary>
    private static Label AddLine(UiRect plate, string name, float size, float x, float y, float width)
    {
        var line = plate.AddText(name, "", Theme.Text(size));
        (line.Alignment, line.SmallestSize) = (new Vector2(0, 0.5f), size * 0.6f);
        line.Rect.At(x, y, width, 64);
        return line;
    }

    /// <summary>Where designers give nothing for all, the harder quests remain to be claimed.</summary>
    private void ShowReward(double amount)
    {
        // The amount is also 0 when the reward can't be paid. Then the word for claiming stands
        // where the number would be, without an icon.
        reward.ShowIcon(Icons.GetRewardSprite(Quests.GroupRewardType), IconSize);
        reward.Icon.Object.IsActiveSelf = amount > 0;
        reward.Show(amount > 0 ? $"x{NumberFormatter.Format(amount)}" : LocalizationHelpers.Translate("Generic/Claim").ToUpperLocalized() ?? "");
    }
}
