using System.Reflection;
using BrenvicV3;
using Engine.Content;
using Engine.Physics;
using Engine.Preferences;
using Game.Levels;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using Managers.Installer;
using Managers.Loader;
using QuarletSDK.ParameterSystem;
using Scriptables;
using Utilities;
using Utilities.Quality;

namespace Game.Flow;

/// <summary>What other threads do while the window opens, so that the main one doesn't have to wait for it later.</summary>
internal static class HeadStart
{
    public static readonly Assembly[] AssembliesWithSettings = [typeof(HeadStart).Assembly, typeof(SDKConfiguration).Assembly];

    /// <param name="hasLevel">Whether the player's level comes first, not a test scene.</param>
    public static void Begin(GameWorld world, bool hasLevel)
    {
        world.Get<PackInspection>().Begin();
        ReadSettings(world);
        Task.Run(Theme.WarmUp).Forget("Warming up the interface");
        Task.Run(ManagerInstaller.WarmUp).Forget("Warming up the container");
        Task.Run(PhysicsWorld.WarmUp).Forget("Warming up the physics");
        if (hasLevel)
            PrepareLevel(world);
    }

    /// <summary>Does it over with the files of today, after some have changed. What was read before is forgotten.</summary>
    public static void BeginAnew(GameWorld world)
    {
        world.Get<SettingsStore>().Forget();
        world.Get<ContentStore>().Forget();
        world.Get<PackInspection>().Begin();
        ReadSettings(world);
        PrepareLevel(world);
    }

    // Modules are looked up before the other threads begin: more of them are still added meanwhile.
    private static void ReadSettings(GameWorld world)
    {
        var (settings, packs) = (world.Get<SettingsStore>(), world.Get<PackInspection>());
        Task.Run(async () =>
        {
            await packs.Completion;
            // The main thread asks for these as soon as there is a window.
            settings.Get<BootGraphicsStateWarmupSettingsSO>();
            settings.Get<QualityPresetsSO>();
            settings.Get<QualityDeviceTierSettingsSO>();
            settings.LoadAll(AssembliesWithSettings);
        }).Forget("Reading the settings");
    }

    private static void PrepareLevel(GameWorld world)
    {
        var (settings, preferences, packs) = (world.Get<SettingsStore>(), world.Get<PreferenceStore>(), world.Get<PackInspection>());
        var levels = LevelPreparation.Of(world);
        levels.FindRound = () => settings.Get<RoundSettings>().Find(FindRound(FindPlace(settings, preferences)));
        levels.BeginFirst(async () =>
        {
            await packs.Completion;
            return FindFirstLevel(settings, preferences);
        });
    }

    /// <summary>Where the player will go on.</summary>
    private static string FindFirstLevel(SettingsStore settings, PreferenceStore preferences)
    {
        var levels = LevelSettingsSO.Load(settings);
        return new LevelRequestProvider(levels, FindPlace(settings, preferences).Played, settings.Get<GameSetttingsSO>())
            .GetCurrentTerrainRequest().AssetKey;
    }

    private static int FindRound((SpinnerFunnelService Played, int Shown) place) =>
        LevelRounds.NumberOf(place.Shown, place.Played.GetCurrentFunnelLevel(), place.Played.GetFunnelLevelCount());

    /// <summary>There are no services yet, and parameters belong to the main thread.</summary>
    private static (SpinnerFunnelService Played, int Shown) FindPlace(SettingsStore settings, PreferenceStore preferences)
    {
        var (level, shown) = (Read("SpinnerFunnelLevelId"), Read("IdleVisualLevel"));
        var played = new SpinnerFunnelService(settings.Get<LevelSettingsSO>(), level, shownLevel: shown);
        played.RestoreFunnelLevel();
        return (played, shown.Value);

        IntParameter Read(string name) => new() { Value = new IntParameter().TryRead(preferences.GetString(name), out var saved) ? saved : 0 };
    }
}
