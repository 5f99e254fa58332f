using BrenvicV3;
using Engine.Content;
using Engine.Physics;
using Engine.Preferences;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Flow;

/// <summary>What other threads do while the window opens, so that the main one doesn't have to wait for it later.</summary>
internal static class HeadStart
{
    /// <param name="hasLevel">Whether the player's level comes first, not a test scene.</param>
    public static void Begin(GameWorld world, bool hasLevel)
    {
        // Modules are looked up here: more of them are still added while the other threads work.
        var (settings, preferences) = (world.Get<SettingsStore>(), world.Get<PreferenceStore>());
        Task.Run(() => settings.LoadAll(typeof(HeadStart).Assembly, typeof(SDKConfiguration).Assembly)).Forget("Reading the settings");
        Task.Run(Theme.WarmUp).Forget("Warming up the interface");
        Task.Run(ManagerInstaller.WarmUp).Forget("Warming up the container");
        Task.Run(PhysicsWorld.WarmUp).Forget("Warming up the physics");
        if (hasLevel)
            LevelPreparation.Of(world).BeginFirst(() => FindFirstLevel(settings, preferences));
    }

    /// <summary>Where the player will go on. There are no services yet, and parameters belong to the main thread.</summary>
    private static string FindFirstLevel(SettingsStore settings, PreferenceStore preferences)
    {
        var levels = LevelSettingsSO.Load(settings);
        var saved = new IntParameter(1);
        saved.SetFromString(preferences.GetString("SpinnerFunnelLevelId"));
        return new LevelRequestProvider(levels, new SpinnerFunnelService(levels, saved), settings.Get<GameSetttingsSO>()).GetCurrentTerrainRequest().AssetKey;
    }
}
