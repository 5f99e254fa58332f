/*
 * Measures frame rates in two separate windows that FrameUpdate fills once AppStartTracker has
 * told that the game started. The first goes to analytics through the injected parameters. The
 * second runs only while ReadSwitches finds logging wanted; CloseWindow turns it into a
 * PerformanceData, which Write saves and uploads on a background task. Begin has to come before
 * either, as isGameStarted holds back both the measuring and the switches.
 */
using BrenvicV3;
using Engine.Content;
using Engine.Platform;
using Engine.Web;
using Game.Services;
using QuarletSDK.ParameterSystem;
using RemoteConfig;
using Sdk;

namespace Utilities;

/// <summary>
/// Reports every minute how smoothly the game runs. Where the remote value "performanceLogger" is "1", it also writes the first minutes
/// of play into a file of the data folder, each in place of the last, and sends them to the address for that.
/// </summary>
public sealed class PerformanceLogger : Component, IFrameUpdate
{
    private const string FileName = "perf_log.json";
    private const double WindowSeconds = 60;
    private const double LongestUpload = 30;

    private readonly FrameRates reported = new();
    private readonly FrameRates logged = new();
    private MakerServer server = null!;
    private PerformanceLogSettings settings = null!;
    private bool isGameStarted;
    private bool isLogging;
    private float loadSeconds;
    private double windowSeconds;
    /// <summary>
    /// Windows closed so far. Switching logging off and on doesn't set it back, so RepeatCount
    /// limits the whole life of the component.
    /// </summary>
    private int windowCount;

    [Inject("averageFPS")]
    public GenericParameter<float> AverageFps { get; set; } = null!;

    [Inject("maxFPS")]
    public GenericParameter<float> MaxFps { get; set; } = null!;

    [Inject("minFPS")]
    public GenericParameter<float> MinFps { get; set; } = null!;

    [Inject]
    public IRemoteConfig RemoteConfig { get; set; } = null!;

    public void FrameUpdate()
    {
        if (!isGameStarted)
            return;

        reported.Add(World.Clock.UnscaledDelta);
        if (reported.Seconds >= WindowSeconds)
            SendDevicePerformanceAnalytics();

        // With a RepeatCount of 3, the third window raises the count to 3 and later frames stop
        // here; with 0 nothing is logged.
        if (!isLogging || windowCount >= settings.RepeatCount)
            return;

        logged.Add(World.Clock.UnscaledDelta);
        // The rates take unscaled time but the length of the window is game time, so while the
        // game clock stands still, frames are still added and the window lasts longer.
        windowSeconds += World.Clock.Delta;
        if (windowSeconds >= WindowSeconds)
            CloseWindow();
    }

    protected override void OnCreated()
    {
        server = new MakerServer(World.Get<WebRequests>(), World.Get<ServiceAddresses>().PerformanceLog);
        settings = World.Settings<DiagnosticsSettings>().Performance;
        Object.Require<AppStartTracker>().GameStarted += Begin;
        RemoteConfig.AddFetchedListener(ReadSwitches);
        World.Get<SettingsStore>().Changed += ReadSwitches;
    }

    protected override void OnDestroyed()
    {
        RemoteConfig.RemoveFetchedListener(ReadSwitches);
        World.Get<SettingsStore>().Changed -= ReadSwitches;
    }

    private void Begin()
    {
        isGameStarted = true;
        loadSeconds = (float)World.Clock.RealTime;
        if (settings.EnableAppStartTimeLogging)
            GameLog.Info(string.Create(CultureInfo.InvariantCulture, $"[PERF] App Start Load Time ➤ {loadSeconds:F2} sec"));

        // Remote values that were fetched before the start had no effect, because isGameStarted
        // was still false, so the switches are read again now.
        ReadSwitches();
    }

    /// <summary>A minute that is switched off before its end is forgotten.</summary>
    private void ReadSwitches()
    {
        var isWanted = isGameStarted && settings is { AutoLogging: true, EnabledLogging: true }
            && RemoteConfig.GetString("performanceLogger") == "1";
        // Listeners may call without any change for logging. Leaving here keeps the running window
        // instead of beginning it anew.
        if (isWanted == isLogging)
            return;

        isLogging = isWanted;
        BeginWindow();
        if (isLogging)
            GameLog.Info("[PERF] Performance logging started.");
    }

    private void BeginWindow()
    {
        logged.Clear();
        windowSeconds = 0;
    }

    private void SendDevicePerformanceAnalytics()
    {
        (AverageFps.Value, MaxFps.Value, MinFps.Value) = (reported.Average, reported.Highest, reported.Lowest);
        // Cleared only after the rates are copied into the parameters, which in turn are written
        // before the event, since an event carries what they hold when it is sent.
        reported.Clear();
        BrenvicAPI.TrackEvent("devicePerformance");
    }

    private void CloseWindow()
    {
        var system = World.Get<SystemInfo>();
        var application = World.Get<Application>();
        // Built before BeginWindow clears the rates, so the background task has values of its own.
        // The shift by 20 turns bytes into whole megabytes, 536870912 into 512, and a load time of
        // -1 means that its logging is switched off.
        var data = new PerformanceData(
            system.DeviceModel,
            application.Version,
            system.OperatingSystem,
            logged.Average,
            logged.Lowest,
            logged.Highest,
            System.Environment.WorkingSet >> 20,
            settings.EnableAppStartTimeLogging ? loadSeconds : -1,
            DateTime.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
        var path = Path.Combine(application.DataFolder, FileName);
        // The first text of this kind takes longer than a frame.
        Task.Run(() => Write(data, path)).Forget("Logging the performance");
        windowCount++;
        BeginWindow();
    }

    /// <summary>
    /// A file that can't be written costs only a warning, and the upload is still tried. Without an
    /// address the work ends with the file.
    /// </summary>
    private async Task Write(PerformanceData data, string path)
    {
        var text = data.ToJson();
        GameLog.Info($"[PERF] Logging complete:\n{text}");
        try
        {
            await File.WriteAllTextAsync(path, text);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            GameLog.Warning($"[Performance] The last minute can't be kept: {exception.Message}");
        }

        // A server that doesn't help is told already.
        if (server.IsSet && (await server.PostForm(data.ToForm(), LongestUpload)).IsSuccess)
            GameLog.Info("[PERF] Uploaded.");
    }
}
