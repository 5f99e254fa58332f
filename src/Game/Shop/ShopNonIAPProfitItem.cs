using Engine.UI;
using Game.Economy;
using Game.UI;

namespace IAP.Shop;

/// <summary>Tells on a card how long what it sells still lasts, while it does.</summary>
public sealed class ShopNonIAPProfitItem : UiComponent, IFrameUpdate
{
    private const float Width = 250;
    private const float MostWidth = 300;
    private const float Height = 62;

    /// <summary>Beside the letters: the clock and both ends.</summary>
    private const float ClockWidth = 86;

    private IconNumber time = null!;
    private UiRect mark = null!;
    private int shownSeconds;

    [Inject]
    public RewardTimes Times { get; set; } = null!;

    private IAPRewardMap Reward { get; init; } = null!;

    /// <summary>Above the card's picture.</summary>
    public static void Add(UiRect card, IAPRewardMap reward)
    {
        var mark = card.AddImage("Active", new BoxSprite(Tone.Green.Top, Tone.Green.Bottom, radius: 30, rim: 5)).Rect;
        mark.Hang(new Vector2(0.5f, 1), 0, -22, Width, Height);
        mark.Object.IsActiveSelf = false;
        var time = IconNumber.Add(mark.NewChild("Time").Fill(14, 0, 14), "clock", 48, Theme.Text(42), gap: 6, shadow: 0);
        card.Object.Add(new ShopNonIAPProfitItem { Reward = reward, mark = mark, time = time });
    }

    public void FrameUpdate()
    {
        var remaining = Times.RemainingOf(Reward);
        var seconds = (int)Math.Ceiling(remaining.TotalSeconds);
        if (seconds == shownSeconds)
            return;

        shownSeconds = seconds;
        mark.Object.IsActiveSelf = seconds > 0;
        var text = GameUtility.FormatDurationShort(TimeSpan.FromSeconds(seconds));
        // Hours and minutes are whole words in some languages.
        mark.Size = new Vector2(Math.Clamp(time.Number.WidthOf(text) + ClockWidth, Width, MostWidth), Height);
        time.Show(text);
    }

    protected override void OnEnabled()
    {
        GameEvents.TimedBoostGranted += Cheer;
        shownSeconds = -1;
        FrameUpdate();
    }

    protected override void OnDisabled() => GameEvents.TimedBoostGranted -= Cheer;

    /// <summary>The boost of another card leaves this one alone.</summary>
    private void Cheer()
    {
        var before = shownSeconds;
        FrameUpdate();
        if (shownSeconds > before)
            mark.Transform.Punch(1.25f, 0.1f, 0.2f);
    }
}
