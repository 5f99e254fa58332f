/*
 * Shows the coins that the current flight is worth. LateUpdate reads the airtime state in each
 * frame, turns rewardable seconds into coins, and fades the plate in or out when earning starts or
 * stops.
 */
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Idle;

/// <summary>Counts the coins of a flight while they grow, and leaves after the landing.</summary>
public sealed class AirtimeRow : UiComponent, ILateUpdate
{
    private const float FadeSeconds = 0.2f;

    private CanvasGroup group = null!;
    /// <summary>
    /// Where the last fade leads, not what is visible: it changes at once, while the alpha follows
    /// over FadeSeconds.
    /// </summary>
    private bool isShown;
    private Tween? fade;

    [Inject]
    public IRunStatChannels? AirTime { get; set; }

    [Inject]
    public GameSetttingsSO? Settings { get; set; }

    [Inject]
    public ILevelSettingsProvider? Level { get; set; }

    public Label Title { get; private set; } = null!;

    public Label Coins { get; private set; } = null!;

    public static AirtimeRow Add(UiRect parent)
    {
        var plate = parent.AddImage("Airtime", new PillSprite()).Rect.At(355, 224, 414, 76);
        plate.AddIcon("air").Rect.Hang(new Vector2(0, 0.5f), 36, 0, 96, 96);
        var title = plate.AddText("Title", "", Theme.Text(36));
        (title.Color, title.SmallestSize) = (Theme.PaleText, 26);
        title.Rect.At(84, 13, 168, 50);
        plate.AddIcon("coin", shadow: 2).Rect.Around(290, 38, 60, 60);
        var coins = plate.AddText("Coins", "0", Theme.Display(50, Theme.Gold));
        (coins.Alignment, coins.SmallestSize) = (new Vector2(0, 0.5f), 26);
        coins.Rect.At(322, 8, 84, 60);
        return plate.Object.Add(new AirtimeRow { group = plate.Object.Add<CanvasGroup>(), Title = title, Coins = coins });
    }

    public void LateUpdate()
    {
        if (AirTime is null || Settings is null)
            return;

        var flight = AirTime.GetState();
        // In the first frame after the landing isShown is still true, so the text takes the
        // finished episode's seconds once. Fade then clears the flag, and the sum stands still
        // while it fades out.
        if (flight.IsEarning || isShown)
        {
            var seconds = flight.IsEarning ? flight.CurrentEpisodeRewardableSeconds : flight.LastEpisodeRewardableSeconds;
            // For example, 2.5 seconds at 4 coins a second with a factor of 1.5 make 15 coins.
            // Without a level the factor is 1.
            var coins = seconds * Settings.GetAirBonusSoftCurrencyPerSecond() * (Level?.CoinFactor ?? 1);
            Coins.SetAbbreviatedText("", RewardAmounts.InWholeCoins(coins));
        }

        if (flight.IsEarning != isShown)
            Fade(flight.IsEarning);
    }

    protected override void OnEnabled()
    {
        // Without a game behind it, it is only looked at.
        group.Alpha = AirTime is null ? 1 : 0;
        isShown = false;
    }

    /// <summary>
    /// OnEnabled sets alpha and flag anew, so a fade cut off halfway leaves nothing behind.
    /// </summary>
    protected override void OnDisabled() => fade?.Kill();

    private void Fade(bool isIn)
    {
        isShown = isIn;
        // Ends the earlier fade first, or a quick second flight would have two of them pulling at
        // the same alpha.
        fade?.Kill();
        fade = group.FadeTo(isIn ? 1 : 0, FadeSeconds).WithEase(Ease.Linear).Unscaled();
    }
}
