/*
 * Answers requests for adverts with the game's own films and a banner. Load and Show return at
 * once and go on as tasks; how they end is heard only through Reported. A pair of format and ad
 * unit moves from loading to loaded, and a show takes it out again, so the next show needs a new
 * load. Films run in a FilmScreen, one at a time, and the settings decide with three counters
 * which loads, shows and rewards fail.
 */
using Engine.Content;
using Engine.Preferences;
using Sdk;
using UI.Screens;

namespace Game.Films;

/// <summary>
/// The game's own network of adverts, for installations without another one. It shows short films, and can be told to fail in every
/// way in which a network may.
/// </summary>
public sealed class FilmNetwork(GameWorld world) : IMediation
{
    private const int NotReady = -23;
    private const int Broken = -1;

    private readonly FilmProgramme programme = new(world.Get<PreferenceStore>());
    private readonly HashSet<(AdvertFormat Format, string AdUnit)> loading = [];
    private readonly HashSet<(AdvertFormat Format, string AdUnit)> loaded = [];
    /// <summary>
    /// This and the film may have been destroyed elsewhere, so they are tested with Exists and not
    /// just for null.
    /// </summary>
    private BannerStrip? banner;
    private FilmScreen? playing;
    /// <summary>
    /// The counters run over all ad units together, and stand still while their setting is 0.
    /// </summary>
    private int loads;
    private int shows;
    private int rewards;

    public event Action<AdvertReport>? Reported;

    public string Name => "Films";

    /// <summary>May change at any time, and counts from the next load and show on.</summary>
    public FilmNetworkSettings Settings { get => field ??= world.Settings<FilmNetworkSettings>(); set; }

    public Task Start() => Task.CompletedTask;

    public void Load(AdvertFormat format, string adUnit)
    {
        // A second request for a pair that is still loading is dropped and gets no report of its
        // own. One for a pair already loaded runs again, but still gives only one show.
        if (loading.Add((format, adUnit)))
            LoadAsync(format, adUnit).Forget($"Loading a film for '{adUnit}'");
    }

    public bool IsReady(AdvertFormat format, string adUnit) => loaded.Contains((format, adUnit));

    public void Show(AdvertFormat format, string adUnit) => ShowAsync(format, adUnit).Forget($"Showing a film for '{adUnit}'");

    public void HideBanner(string adUnit)
    {
        // Without a banner there is no report of Hidden either.
        if (!banner.Exists())
            return;

        banner.Object.Destroy();
        banner = null;
        Report(AdvertFormat.Banner, AdvertMoment.Hidden, adUnit, Describe(AdvertFormat.Banner, nameof(BannerStrip)));
    }

    public void SetParameter(string name, string value, string? adUnit = null)
    {
    }

    public void ShowDebugger() => GameLog.Info("[Films] The page ADVERTS of the gallery shows all films, and every way to fail.");

    /// <summary>Whether this is the one in so many that fails.</summary>
    private static bool IsDue(ref int count, int every) => every > 0 && ++count % every == 0;

    private async Task LoadAsync(AdvertFormat format, string adUnit)
    {
        // Nobody waits for the files, or the speed of the disk would decide in which frame the film is there.
        if (format != AdvertFormat.Banner)
            PrepareAsync(format).Forget("Reading the models of films");

        await world.Tasks.Delay(Settings.LoadSeconds, ClockKind.Unscaled);
        // Counted before the name is looked at, so loads without a name count too. With
        // FailedLoads at 3, the loads 3, 6 and 9 fail.
        var fails = IsDue(ref loads, Settings.FailedLoads);
        // Before any report, so that a listener who loads again at once isn't taken for a
        // duplicate.
        loading.Remove((format, adUnit));
        if (adUnit.Length == 0)
            Report(format, AdvertMoment.LoadFailed, adUnit, error: IMediation.NoFill, message: "Nobody has an advert for a place without a name.");
        else if (fails)
            Report(format, AdvertMoment.LoadFailed, adUnit, error: Settings.LoadError, message: "The settings of the films want this load to fail.");
        else
        {
            // Before the report, so that IsReady is already true for whoever hears it.
            loaded.Add((format, adUnit));
            Report(format, AdvertMoment.Loaded, adUnit, Describe(format, ""));
        }
    }

    /// <summary>The start of the game has more urgent things to read.</summary>
    private async Task PrepareAsync(AdvertFormat format)
    {
        await world.Tasks.Until(static () => LoadingScreenController.ActiveInstance is null);
        await FilmStage.Prepare(world, FilmProgramme.Of(format));
    }

    private async Task ShowAsync(AdvertFormat format, string adUnit)
    {
        // Even a refusal comes a frame later, so callers never get a report while they are still
        // inside Show.
        await world.Tasks.NextFrame();
        // The order matters. A show refused because a film is playing keeps its load, while one
        // that the settings let fail has used it up. Banners may open during a film.
        if (playing.Exists() && format != AdvertFormat.Banner)
            Refuse("Another film is playing.", Broken);
        else if (!loaded.Remove((format, adUnit)))
            Refuse("It isn't loaded.", NotReady);
        else if (IsDue(ref shows, Settings.FailedShows))
            Refuse("The settings of the films want this show to fail.", Broken);
        else if (format == AdvertFormat.Banner)
            ShowBanner(adUnit);
        else
            Play(format, adUnit);

        void Refuse(string why, int error) => Report(format, AdvertMoment.DisplayFailed, adUnit, error: error, message: why);
    }

    private void ShowBanner(string adUnit)
    {
        // A strip that is already open is kept, but the show is reported as seen all the same.
        if (!banner.Exists())
            banner = BannerStrip.Open(world);

        ReportSeen(AdvertFormat.Banner, adUnit, Describe(AdvertFormat.Banner, nameof(BannerStrip)));
    }

    private void Play(AdvertFormat format, string adUnit)
    {
        // This moves the turn on even if the film then can't be opened, so the next show tries
        // another one.
        var film = programme.Next(format);
        // Made once, so the reports of this film agree even if the settings change while it plays.
        var info = Describe(format, film.Name);
        var hasReward = format == AdvertFormat.Rewarded;
        try
        {
            // Only rewarded films are counted. With UnpaidFilms at 2, every second one ends
            // without pay.
            playing = FilmScreen.Open(world, new FilmShow(film, hasReward, Pays: !hasReward || !IsDue(ref rewards, Settings.UnpaidFilms), Settings));
        }
        catch (Exception exception)
        {
            // Open has already destroyed what it had built, so a failed report is all that is left
            // to do.
            GameLog.Exception(exception, $"[Films] {film.Name} can't be shown.");
            Report(format, AdvertMoment.DisplayFailed, adUnit, info, Broken, exception.Message);
            return;
        }

        // Early enough, because the film first waits some frames behind its veil. Rewarded comes
        // before Hidden, and Hidden comes however the screen ends, since it is raised when that is
        // destroyed.
        playing.Earned += () => Report(format, AdvertMoment.Rewarded, adUnit, info);
        playing.Gone += () => Report(format, AdvertMoment.Hidden, adUnit, info);
        ReportSeen(format, adUnit, info);
    }

    private void ReportSeen(AdvertFormat format, string adUnit, AdvertInfo info)
    {
        Report(format, AdvertMoment.Displayed, adUnit, info);
        Report(format, AdvertMoment.CreativeKnown, adUnit, info);
        Report(format, AdvertMoment.Paid, adUnit, info);
    }

    private AdvertInfo Describe(AdvertFormat format, string film) => new(Name, format.ToString(), film, Settings.Revenue, "exact", Name);

    private void Report(AdvertFormat format, AdvertMoment moment, string adUnit, AdvertInfo? info = null, int error = 0, string message = "") =>
        Reported?.Invoke(new AdvertReport(format, moment, adUnit, info, error, message));
}
