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

/// <content>Several packs at once, and how far they have come.</content>
public sealed partial class ContentPacks
{
    private const int LongestMessage = 2000;

    /// <summary>Null while nothing comes.</summary>
    private volatile string? arriving;
    private volatile string? arrivingFile;
    private long arrivedBytes;
    private Action<string, float>? progressListeners;

    /// <summary>The packs that the game keeps up to date by itself. Without any, these are all that a server has, and none of a folder.</summary>
    public IReadOnlyList<string> LabelsAtStart { get; private set; } = [];

    /// <summary>Whether the last update has ended because nobody answered. Then a later one may go on from there.</summary>
    public bool IsSourceAway { get; private set; }

    public void SetLabelsForRemoteAssets(IReadOnlyList<string> labels) => LabelsAtStart = labels;

    /// <param name="progressHandler">Gets a label and how many bytes of that pack have come: once a frame, while some are still to come.</param>
    public void AddListenerToDownloadProgress(Action<string, float>? progressHandler) => progressListeners += progressHandler;

    public void RemoveListenerToDownloadProgress(Action<string, float>? progressHandler) => progressListeners -= progressHandler;

    /// <summary>Once a frame.</summary>
    public void ReportProgress()
    {
        if (progressListeners is not null && arriving is { } label)
            progressListeners.Raise(label, Interlocked.Read(ref arrivedBytes));
    }

    /// <summary>As <see cref="DownloadRemoteAssetsAsync"/>, for the <see cref="LabelsAtStart"/>.</summary>
    public Task CheckAndUpdateCatalogsAtStartup(
        Action<RemoteContentStatus, float>? statusHandler, Action<string, float>? progressHandler, CancellationToken cancellation)
    {
        source.Forget();
        return Update(AreRemote && LabelsAtStart.Count == 0 ? null : LabelsAtStart, statusHandler, progressHandler, cancellation);
    }

    /// <summary>
    /// Brings packs up to date, one after another. It never throws: the game goes on with what it has, and whoever wants to know how
    /// it went hears it from the status. A pack that fails doesn't keep the others away.
    /// </summary>
    /// <param name="progressHandler">Hears meanwhile what <see cref="AddListenerToDownloadProgress"/> tells.</param>
    public Task DownloadRemoteAssetsAsync(
        IReadOnlyList<string> labels, Action<RemoteContentStatus, float>? statusHandler, Action<string, float>? progressHandler,
        CancellationToken cancellation) => Update(labels, statusHandler, progressHandler, cancellation);

    public async Task<bool> AreSpecificAssetsDownloadedAsync(IReadOnlyList<string> labels, CancellationToken cancellation)
    {
        foreach (var label in labels)
        {
            if (!await IsAssetsCached(label, cancellation))
                return false;
        }

        return true;
    }

    /// <summary>Reads anew which packs a server has. None is fetched.</summary>
    public Task CheckAndUpdateRemoteCatalogs(CancellationToken cancellation) => UpdateCatalogs([PackCatalogue.FileName], cancellation);

    /// <param name="catalogs">There is only one. Without any, nobody is asked.</param>
    public async Task UpdateCatalogs(IReadOnlyCollection<string> catalogs, CancellationToken cancellation)
    {
        if (catalogs.Count == 0)
            return;

        source.Forget();
        await Ask("Catalog update failed: ", patience => source.Labels(patience).Count(), cancellation);
        GameLog.Info("Catalog updates completed successfully.");
    }

    /// <param name="labels">Null stands for all that the source has. Any other pack then leaves the game.</param>
    private async Task Update(
        IReadOnlyList<string>? labels, Action<RemoteContentStatus, float>? statusHandler, Action<string, float>? progressHandler,
        CancellationToken cancellation)
    {
        IsSourceAway = false;
        AddListenerToDownloadProgress(progressHandler);
        try
        {
            Report(RemoteContentStatus.Checking);
            // A start without packs must not lose a frame here.
            if (labels is { Count: 0 } || !await InTurn(() => Update(labels, Report, cancellation), cancellation))
            {
                GameLog.Info("No updates available for remote assets.");
                Report(RemoteContentStatus.UpToDate);
                return;
            }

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
            IsSourceAway = exception is SourceAwayException;
            // It may hold names that a server has made up.
            var message = $"Remote content update failed: {exception.Message[..Math.Min(exception.Message.Length, LongestMessage)]}";
            if (IsSourceAway)
                GameLog.Warning(message);
            else
                GameLog.Error(message);

            Report(RemoteContentStatus.Error);
        }
        finally
        {
            RemoveListenerToDownloadProgress(progressHandler);
        }

        void Report(RemoteContentStatus status, float value = 0) => statusHandler?.Invoke(status, value);
    }

    /// <summary>False when there was nothing to do. Throws once all have had their chance.</summary>
    private async Task<bool> Update(IReadOnlyList<string>? labels, Action<RemoteContentStatus, float> report, CancellationToken cancellation)
    {
        var failures = new List<string>();
        var changes = await Ask("", patience => FindAllChanges(labels, failures, patience), cancellation);
        if (changes.Count > 0)
        {
            report(RemoteContentStatus.UpdateAvailable, 0);
            var megabytes = Extensions.BytesToMegabytes(
                changes.SelectMany(static pack => pack.Missing).DistinctBy(static file => file.Sha256).Sum(static file => file.Length));
            report(RemoteContentStatus.Downloading, megabytes);
            GameLog.Info($"Total download size for remote assets: {megabytes:F2} MB");
        }

        // What has left the source goes last: it may only have another name there.
        foreach (var pack in changes.Where(pack => pack.Files.Count > 0 || failures.Count == 0))
        {
            try
            {
                await Fetch(pack, cancellation);
            }
            catch (ContentLoadException exception)
            {
                failures.Add(exception.Message);
            }
            catch (SourceAwayException exception)
            {
                // Others would only wait for it again.
                throw new SourceAwayException(string.Join(" ", [.. failures, exception.Message]), exception);
            }
        }

        return failures.Count == 0 ? changes.Count > 0 : throw new ContentLoadException(string.Join(" ", failures));
    }

    private List<Changes> FindAllChanges(IReadOnlyList<string>? labels, List<string> failures, Patience patience)
    {
        // If this fails, there is no use in asking for each.
        string[] offered = [.. source.Labels(patience)];
        if (source.IsRemote)
        {
            // It answers, so what is damaged comes anew now.
            patience.Rest();
            CheckAll();
        }

        var packs = new List<Changes>();
        foreach (var label in labels?.Distinct() ?? offered)
        {
            try
            {
                packs.Add(FindChanges(label, patience));
            }
            catch (Exception exception) when (exception is not (OperationCanceledException or SourceAwayException))
            {
                failures.Add(exception.Message);
            }
        }

        copies.Clean(expected: packs.SelectMany(static pack => pack.Files));
        var gone = labels is null ? copies.Catalogue.Packs.Keys.Except(offered) : [];
        return [.. packs.Where(static pack => pack.Any), .. gone.Select(static label => new Changes(label, [], [], Any: true))];
    }
}
