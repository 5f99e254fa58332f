using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>How far an update of packs has come.</summary>
public enum RemoteContentStatus
{
    Checking = 0,
    UpToDate = 1,
    UpdateAvailable = 2,

    /// <summary>Comes with the megabytes that are on their way.</summary>
    Downloading = 3,
    Downloaded = 4,
    Cancelled = 5,
    Error = 6,
}

/// <content>Several packs at once.</content>
public sealed partial class ContentPacks
{
    /// <summary>The packs that the game fetches before it lists its levels, sounds and settings.</summary>
    public IReadOnlyList<string> LabelsAtStart { get; init; } = [];

    /// <summary>As <see cref="DownloadRemoteAssetsAsync"/>, for the <see cref="LabelsAtStart"/>.</summary>
    public Task CheckAndUpdateCatalogsAtStartup(
        Action<RemoteContentStatus, float>? statusHandler, Action<string, float>? progressHandler, CancellationToken cancellation) =>
        DownloadRemoteAssetsAsync(LabelsAtStart, statusHandler, progressHandler, cancellation);

    /// <summary>
    /// Brings packs up to date, one after another. It never throws: the game goes on with what it has, and whoever wants to know how
    /// it went hears it from the status.
    /// </summary>
    /// <param name="progressHandler">Gets a label and how many bytes of that pack have come. Called in another thread.</param>
    public async Task DownloadRemoteAssetsAsync(
        IReadOnlyList<string> labels, Action<RemoteContentStatus, float>? statusHandler, Action<string, float>? progressHandler,
        CancellationToken cancellation)
    {
        try
        {
            Report(RemoteContentStatus.Checking);
            // A start without packs must not lose a frame here.
            var changes = labels.Count == 0 ? [] : await PackSource.RunApart(() => FindAllChanges(labels, cancellation), cancellation);
            if (!changes.Values.Any(static pack => pack.Any))
            {
                GameLog.Info("No updates available for remote assets.");
                Report(RemoteContentStatus.UpToDate);
                return;
            }

            Report(RemoteContentStatus.UpdateAvailable);
            var megabytes = Extensions.BytesToMegabytes(changes.Values.Sum(static pack => pack.Bytes));
            Report(RemoteContentStatus.Downloading, megabytes);
            GameLog.Info($"Total download size for remote assets: {megabytes:F2} MB");
            foreach (var pack in changes.Values.Where(static pack => pack.Any))
                await FetchAsync(pack, progressHandler is null ? null : new PackProgress(pack.Label, progressHandler), cancellation);

            GameLog.Info("Remote assets downloaded successfully.");
            Report(RemoteContentStatus.Downloaded);
        }
        catch (OperationCanceledException)
        {
            GameLog.Warning("Remote content update was cancelled.");
            Report(RemoteContentStatus.Cancelled);
        }
        catch (Exception exception)
        {
            GameLog.Error($"Remote content update failed: {exception.Message}");
            Report(RemoteContentStatus.Error);
        }

        void Report(RemoteContentStatus status, float value = 0) => statusHandler?.Invoke(status, value);
    }

    private Dictionary<string, Changes> FindAllChanges(IReadOnlyList<string> labels, CancellationToken cancellation) =>
        labels.ToDictionary(static label => label, label => FindChanges(label, cancellation));

    private sealed class PackProgress(string label, Action<string, float> handler) : IProgress<long>
    {
        public void Report(long value) => handler(label, value);
    }
}
