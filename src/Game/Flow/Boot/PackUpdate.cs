using Game.AssetLoading;
using UI.Screens;

namespace Game.Flow;

/// <summary>
/// Fetches what has changed in the packs that the game starts with, while the loading bar shows how much has come. Those of a web server are too far
/// away for that: see <see cref="PackDownload"/>.
/// </summary>
internal sealed class PackUpdate(GameWorld world)
{
    private readonly ContentPacks packs = world.Get<ContentPacks>();
    private readonly BootProgressReporter bar = BootProgressReporter.GetOrCreate();

    /// <summary>Of each pack.</summary>
    private readonly Dictionary<string, float> bytes = [];

    private float expectedBytes;

    /// <summary>Afterwards levels, sounds and settings may be listed.</summary>
    public async Task Run(CancellationToken cancellation)
    {
        var inspection = world.Get<PackInspection>();
        // What it finds damaged is fetched anew.
        await inspection.Completion;
        if (!packs.AreRemote)
            await packs.CheckAndUpdateCatalogsAtStartup(Follow, Show, cancellation);

        bar.IsDownloading = false;
        if (packs.HasNews)
        {
            // Also what was left out, since it may only have missed something that has come now.
            packs.Join();
            HeadStart.BeginAnew(world);
            await inspection.Completion;
        }

        inspection.Report();
    }

    private void Follow(RemoteContentStatus status, float value)
    {
        if (status == RemoteContentStatus.Downloading)
            (expectedBytes, bar.IsDownloading) = (value * 1024 * 1024, value > 0);
    }

    private void Show(string pack, float come)
    {
        bytes[pack] = come;
        if (bar.IsDownloading)
            bar.ReportDownload(bytes.Values.Sum() / expectedBytes);
    }
}
