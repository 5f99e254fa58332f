/*
 * Builds a wide film button whose words name the factor and the time, and gives that time for an
 * advert. Add makes the parts, OnCreated connects the click, and OnEnabled fills in the words.
 * FrameUpdate keeps the advert state current, while factor and time are read only on enabling.
 */
using Boosters;
using Engine.UI;
using Game.UI;
using Managers.Ads;
using QL.Haptic;
using QL.Sound;
using Scriptables;

namespace Game.Economy;

/// <summary>Gives more income for an advert, and says first what that means. Another advert makes it last longer.</summary>
public sealed class IncomeBoostOffer : UiComponent, IFrameUpdate
{
    public const float Height = 180;

    /// <summary>On top of what the settings say.</summary>
    private const float ExtraMinutes = 60;

    private LocalizedLabel words = null!;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public FilmButton Film { get; private set; } = null!;

    public static IncomeBoostOffer Add(UiRect parent)
    {
        var place = parent.NewChild("More income");
        var film = FilmButton.Add(place, radius: 48, lip: 18, filmX: 104, filmSize: 130);
        var text = film.Face.AddText("Words", "", Theme.Text(56));
        (text.Wraps, text.SmallestSize) = (true, 30);
        text.Rect.Fill(left: 190, right: 30);
        // Film and words are set before the component is added, since its own methods use both
        // without a null check.
        return place.Object.Add(new IncomeBoostOffer { Film = film, words = text.Says("Shop/RunCoins") });
    }

    /// <summary>
    /// Both the words and Give use this, so the time promised is worked out like the time given. A
    /// setting of 30 minutes makes 90.
    /// </summary>
    public static TimeSpan DurationFrom(GameSetttingsSO settings) => TimeSpan.FromMinutes(settings.GetIncomeBoostSettings().DurationMinutes + ExtraMinutes);

    /// <summary>
    /// The button can be pressed even while no advert is ready; only hasAdvert changes.
    /// </summary>
    public void FrameUpdate() => Film.Show(hasAdvert: AdService.IsRewardedReady(), canPress: true);

    protected override void OnCreated() => Film.Button.Clicked += () => Watch().Forget("The advert for more income");

    protected override void OnEnabled()
    {
        words.SetValue("Factor", GameUtility.FormatMultiplier(Boosts.FactorOf(BoostType.IncomeBoost)));
        words.SetValue("Time", GameUtility.FormatDurationShort(DurationFrom(Settings)));
        FrameUpdate();
    }

    private async Task Watch()
    {
        if (!await AdService.ShowRewarded("rwIdleIncomex2", give: Give))
            return;

        HapticService.PlayPreset(HapticPresetId.RewardReceivedMedium);
        SoundService.Play(SoundPresetId.TimedBoostStart);
    }

    private void Give()
    {
        // Extended first, so that the save comes after the new time.
        Boosts.Extend(BoostType.IncomeBoost, DurationFrom(Settings));
        SaveStore.WriteNow();
    }
}
