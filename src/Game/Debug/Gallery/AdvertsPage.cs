/*
 * Builds a page that drives the film network by hand: a row of buttons for each format, one button
 * that cycles through kinds of failure, and a log of reports. It works only if the world's
 * mediation is a FilmNetwork; otherwise the page keeps just its title. The buttons act on that one
 * network, and its Reported event feeds the log.
 */
using Engine.UI;
using Game.Films;
using Game.UI;
using Sdk;

namespace Game.Debug.Gallery;

/// <summary>The game's own network of adverts: load and show each format, with every way to fail, and read what it reports.</summary>
internal static class AdvertsPage
{
    private const int Lines = 9;

    /// <summary>
    /// An entry replaces the settings as a whole, so what it does not name goes back to its
    /// default.
    /// </summary>
    private static readonly (string Name, FilmNetworkSettings Settings)[] Fates =
    [
        ("All goes well", new()),
        ("There is no film", new() { FailedLoads = 1 }),
        ("Loading breaks", new() { FailedLoads = 1, LoadError = -1 }),
        ("Showing fails", new() { FailedShows = 1 }),
        ("The reward fails", new() { UnpaidFilms = 1 }),
        ("Every second fails", new() { FailedLoads = 2, FailedShows = 2, UnpaidFilms = 2 }),
    ];

    public static void Build(UiRect page)
    {
        page.AddTitle("ADVERTS");
        if (page.World.Find<IMediation>() is not FilmNetwork network)
            return;

        var y = 300;
        foreach (var format in Enum.GetValues<AdvertFormat>())
        {
            page.AddText(format.ToString(), EnumWords.ToWords(format), Theme.Text(52)).Rect.Around(260, y, 420, 80);
            page.AddButton("LOAD", 620, y, 240).Clicked += () => network.Load(format, nameof(Gallery));
            page.AddButton("SHOW", 890, y, 240).Clicked += () => network.Show(format, nameof(Gallery));
            y += 170;
        }

        page.AddButton("HIDE BANNER", 755, y, 510).Clicked += () => network.HideBanner(nameof(Gallery));
        AddFates(page, network, y + 170);
        AddReports(page, network, y + 300);
    }

    private static void AddFates(UiRect page, FilmNetwork network, float y)
    {
        var fate = 0;
        var button = page.AddButton(Fates[fate].Name, 540, y, 900);
        var label = button.Object.GetInChildren<Label>()!;
        // Applied at once, so that the network agrees with the button's first label before anyone
        // clicks.
        network.Settings = Fates[fate].Settings;
        button.Clicked += () =>
        {
            // Wraps around: at index 5, (5 + 1) % 6 gives 0, the first entry again.
            fate = (fate + 1) % Fates.Length;
            (label.Text, network.Settings) = Fates[fate];
        };
    }

    private static void AddReports(UiRect page, FilmNetwork network, float y)
    {
        var label = page.AddText("Reports", "Nothing has been reported yet.", Theme.Row(32));
        label.Rect.At(60, y, 960, 560);
        label.Alignment = new Vector2(0, 1);
        var told = new Queue<string>();
        network.Reported += Tell;

        void Tell(AdvertReport report)
        {
            // The network may outlive the page, so the handler unsubscribes itself at the first
            // report that finds the label gone.
            if (!label.Exists())
            {
                network.Reported -= Tell;
                return;
            }

            told.Enqueue($"{report.Format}: {report.Moment} {report.Info?.Creative} {(report.Error == 0 ? "" : report.Error)} {report.Message}");
            // Keeps the latest nine: a tenth report pushes out the oldest.
            if (told.Count > Lines)
                told.Dequeue();

            label.Text = string.Join('\n', told);
        }
    }
}
