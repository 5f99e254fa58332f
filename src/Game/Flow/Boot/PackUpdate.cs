using System.Collections.Concurrent;
using Game.AssetLoading;
using UI.Screens;

namespace Game.Flow;

/// <summary>
/// Fetches what has changed in the packs that the game starts with, while the loading bar shows how much has come. When their source falls
/// silent, the game starts with what it has.
/// </summary>
internal sealed class PackUpdate(GameWorld world)
{
    private const double PatienceSeconds = 10;

    private readonly ContentPacks packs = world.Get<ContentPacks>();

    /// <summary>Of each pack. They come in other threads.</summary>
    private readonly ConcurrentDictionary<string, float> bytes = [];

    private float expectedBytes;
    private bool hasChanged;

    /// <summary>Afterwards levels, sounds and settings may be listed.</summary>
    public async Task Run(CancellationToken cancellation)
    {
        var inspection = world.Get<PackInspection>();
        // It reads the copies that an update changes.
        await inspection.Completion;
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        await Watch(packs.CheckAndUpdateCatalogsAtStartup(Follow, (pack, come) => bytes[pack] = come, patience.Token), patience, cancellation);
        if (hasChanged)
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
        hasChanged |= status == RemoteContentStatus.UpdateAvailable;
        if (status == RemoteContentStatus.Downloading)
            expectedBytes = value * 1024 * 1024;
    }

    private async Task Watch(Task update, CancellationTokenSource patience, CancellationToken cancellation)
    {
        var progress = BootProgressReporter.GetOrCreate();
        var (answers, heard) = (packs.Answers, world.Clock.RealTime);
        while (!update.IsCompleted)
        {
            await world.Tasks.NextFrame(cancellation);
            progress.IsDownloading = expectedBytes > 0;
            if (progress.IsDownloading)
                progress.ReportDownload(bytes.Values.Sum() / expectedBytes);

            if (packs.Answers != answers)
            {
                (answers, heard) = (packs.Answers, world.Clock.RealTime);
            }
            else if (world.Clock.RealTime - heard >= PatienceSeconds && !patience.IsCancellationRequested)
            {
                GameLog.Error($"[Packs] Their source hasn't answered for {PatienceSeconds} s. The game starts with what it has.");
                patience.Cancel();
            }
        }

        progress.IsDownloading = false;
    }
}
