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
    private int answers = -1;
    private double lastAnswer;

    /// <summary>Afterwards levels, sounds and settings may be listed.</summary>
    public async Task Run(CancellationToken cancellation)
    {
        var inspection = world.Get<PackInspection>();
        // It reads the copies that an update changes.
        await inspection.Completion;
        await Fetch(cancellation);
        if (hasChanged)
        {
            // Also what was left out, since it may only have missed something that has come now.
            packs.Join();
            HeadStart.BeginAnew(world);
            await inspection.Completion;
        }

        inspection.Report();
    }

    private async Task Fetch(CancellationToken cancellation)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        var update = packs.CheckAndUpdateCatalogsAtStartup(Follow, (pack, come) => bytes[pack] = come, patience.Token);
        var bar = BootProgressReporter.GetOrCreate();
        while (!update.IsCompleted)
        {
            await world.Tasks.NextFrame(cancellation);
            bar.IsDownloading = expectedBytes > 0;
            if (bar.IsDownloading)
                bar.ReportDownload(bytes.Values.Sum() / expectedBytes);

            if (!IsSilent() || patience.IsCancellationRequested)
                continue;

            GameLog.Error($"[Packs] Their source hasn't answered for {PatienceSeconds} s. The game starts with what it has.");
            patience.Cancel();
        }

        bar.IsDownloading = false;
    }

    private void Follow(RemoteContentStatus status, float value)
    {
        hasChanged |= status == RemoteContentStatus.UpdateAvailable;
        if (status == RemoteContentStatus.Downloading)
            expectedBytes = value * 1024 * 1024;
    }

    private bool IsSilent()
    {
        if (answers != packs.Answers)
            (answers, lastAnswer) = (packs.Answers, world.Clock.RealTime);

        return world.Clock.RealTime - lastAnswer >= PatienceSeconds;
    }
}
