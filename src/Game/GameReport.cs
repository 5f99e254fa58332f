/*
 * Takes a snapshot of the run as one flat JSON object, reading the current whirlix, the funnel
 * service and the money events at the moment of the call.
 */
using System.Text.Json.Nodes;
using Autofac;
using Kestrun.Whirlix;
using Managers.Installer;
using Scriptables;

namespace Game;

/// <summary>Where the game stands, for the statistics of an unattended run.</summary>
public static class GameReport
{
    public static JsonObject Create()
    {
        // Null while there is no whirlix. The values read from it are then JSON null, but their
        // keys stay, so a reader finds the same set of keys.
        var whirlix = CurrentWhirlix.Instance.Controller;
        return new JsonObject
        {
            ["screen"] = GameEvents.CurrentScreen.ToString(),
            ["popup"] = GameEvents.CurrentPopup.ToString(),
            ["level"] = ManagerInstaller.MainContainer?.ResolveOptional<ISpinnerFunnelService>()?.GetCurrentFunnelLevel(),
            ["phase"] = whirlix?.Phase.ToString(),
            ["distance"] = whirlix?.DistanceSinceLaunch,
            ["speedKmh"] = whirlix?.GetPlanarSpeedKmh(),
            ["topSpeedKmh"] = whirlix?.TopSpeedKmh,
            ["surface"] = whirlix?.CurrentSurfaceType.ToString(),
            ["money"] = GameEvents.GetMoney?.Invoke(),
            ["gold"] = GameEvents.GetGold?.Invoke(),
        };
    }
}
