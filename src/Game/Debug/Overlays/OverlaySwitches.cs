using Engine.Content;
using Engine.Platform;
using Scriptables;

namespace Game.Debug.Overlays;

/// <summary>Shows from the start what the game settings ask for, and what was left open; later what somebody asks for.</summary>
public static class OverlaySwitches
{
    public static void Apply(GameWorld world)
    {
        var settings = world.Settings<GameSetttingsSO>();
        if (settings.ShowQualityDebugOverlay)
            DebugOverlay.Toggle<QualityDebugOverlay>(world);

        if (settings.ShowSurfaceDebugOverlay)
            DebugOverlay.Toggle<WhirlixSurfaceDebugOverlay>(world);

        if (settings.ShowHandlingSteerDebugOverlay)
            DebugOverlay.Toggle<WhirlixHandlingSteerDebugOverlay>(world);

        if (AForceDebugOverlay.WasOpen(world))
            DebugOverlay.Toggle<AForceDebugOverlay>(world);

        GameEvents.ShowEnergyTestArea += ShowEnergy;
        world.Get<Application>().Quitting += () => GameEvents.ShowEnergyTestArea -= ShowEnergy;

        void ShowEnergy(bool isShown) => DebugOverlay.Show<EnergyTestArea>(world, isShown);
    }
}
