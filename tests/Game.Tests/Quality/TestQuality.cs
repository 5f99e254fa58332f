using Engine.Content;
using Engine.Platform;
using Engine.Preferences;
using Utilities;

namespace Game.Tests.Quality;

/// <summary>The quality of a machine without a graphics card. All settings have their defaults.</summary>
internal static class TestQuality
{
    public static QualityController AddTo(GameWorld world)
    {
        var noFiles = Directory.CreateTempSubdirectory("whirlix");
        world.AddModule(new SettingsStore(new ContentIndex(noFiles.FullName)));
        noFiles.Delete();
        world.AddModule(new PreferenceStore());
        world.AddModule(new Screen());
        return world.AddModule(new QualityController(world, forced: QualityLevel.Low));
    }
}
