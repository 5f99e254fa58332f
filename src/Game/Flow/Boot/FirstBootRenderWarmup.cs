using Engine.Preferences;
using Kestrun.Whirlix;
using Managers.Loader;

namespace Game.Flow;

/// <summary>
/// In the first start of an installation, shows the launcher from all sides behind the loading screen. What drivers prepare when they first
/// draw a thing, and keep, then holds up no run.
/// </summary>
public sealed class FirstBootRenderWarmup(PreferenceStore preferences, BootGraphicsStateWarmupSettingsSO settings)
{
    private const string DoneKey = "BootRenderWarmupDone";

    /// <summary>One that is broken off runs again at the next start; one that fails doesn't.</summary>
    public async Task RunIfNeededAsync(WhirlixIdleCameraController cameras, Transform pivot, CancellationToken cancellation)
    {
        if (settings.OrbitDurationSeconds <= 0 || preferences.GetInt(DoneKey) == 1)
            return;

        PerformanceMarker.Begin("Boot/RenderWarmup/Orbit");
        try
        {
            await cameras.RunOrbitWarmupAsync(settings.OrbitDurationSeconds, settings.OrbitYawDegrees, pivot, cancellation);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, "[FirstBootRenderWarmup] Failed:");
        }
        finally
        {
            PerformanceMarker.End("Boot/RenderWarmup/Orbit");
        }

        preferences.SetInt(DoneKey, 1);
    }
}
