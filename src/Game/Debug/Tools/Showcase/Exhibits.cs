using Engine.Content;
using Engine.Graphics;
using Environment.Props;
using Game.Templates;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.Scenery;
using Game.World.Things;
using Kestrun.Whirlix.Launcher;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;

namespace Game.Debug.Tools.Showcase;

/// <summary>Something to look at from all sides.</summary>
/// <param name="Put">Builds it below an object at the <see cref="Exhibits.Place"/>.</param>
internal sealed record Exhibit(string Name, Action<SceneObject, Landscape> Put);

/// <summary>Where it is seen. The devices are those of the same level.</summary>
internal sealed record Landscape(int Level, PreparedCourse Course);

internal static class Exhibits
{
    /// <summary>On the middle of the road, so many metres down the course.</summary>
    public const float Place = 30;

    /// <summary>At these a device looks different.</summary>
    private static readonly int[] Upgrades = [1, 5, 10];

    /// <summary>Devices, things of the road, and every model that there is, also one that nothing uses yet.</summary>
    public static Exhibit[] FindAll(ContentStore content) =>
    [
        .. Upgrades.Select(static upgrade => new Exhibit($"Whirlix, upgrade {upgrade}", (stand, land) => PutWhirlix(stand, land.Level, upgrade))),
        .. Upgrades.Select(static upgrade => new Exhibit($"Launcher, upgrade {upgrade}", (stand, land) => PutLauncher(stand, land.Level, upgrade))),
        Thing("Crates", new CrateStack { Z = Place }),
        Thing("Cones", new ConeLine { Z = Place, U = -1, ToU = 1, Count = 4, Step = 0.8f }),
        Thing("Flag", new Flag { Z = Place }),
        .. Enum.GetValues<BushKind>().Select(static kind => Thing($"{kind} bush", new Bush { Z = Place, Kind = kind })),
        .. Enum.GetValues<RampKind>().Select(static kind => Thing($"{kind} ramp", new Ramp { Z = Place, Kind = kind })),
        Thing("Rail", new Rail { Z = Place, U = 1.4f, ToZ = Place + 40, ToU = 1.4f, Rise = 1.5f, HasRamp = true }),
        .. content.Keys<Model>().Order().Select(static model => new Exhibit(model, (stand, land) => PutModel(stand, model, land.Course.Palette))),
    ];

    public static Bounds BoundsOf(SceneObject stand) =>
        stand.GetAllInChildren<MeshRenderer>().Aggregate(Bounds.Empty, static (all, renderer) => all.Include(renderer.Bounds));

    private static Exhibit Thing(string name, CourseEntry entry) => new(name, (stand, land) =>
    {
        // What players take is no object of its own.
        foreach (var thing in entry.Things(land.Course.Land).Where(static thing => thing is not Pickup))
        {
            thing.Prepare(stand.World.Get<ContentStore>());
            thing.PutOn(stand.Transform, land.Course.Land);
        }
    });

    private static void PutWhirlix(SceneObject stand, int level, int upgrade)
    {
        var settings = stand.World.Get<SettingsStore>();
        var parts = settings.Get<UpgradeablePartsProfileSO>(LevelSettingsSO.Load(settings).GetSpinnerPartsProfile(level));
        ShownWhirlix.Build(stand.Transform, stand.World.Get<ContentStore>(), parts, upgrade);
    }

    private static void PutLauncher(SceneObject stand, int level, int upgrade)
    {
        var (settings, content) = (stand.World.Get<SettingsStore>(), stand.World.Get<ContentStore>());
        var shell = stand.World.Build("Launcher", stand.Transform, new LauncherShellTemplate().Build);
        shell.Require<UpgradeableShellVisuals>().Apply(
            settings.Get<UpgradeablePartsProfileSO>(LevelSettingsSO.Load(settings).GetLauncherPartsProfile(level)), upgrade);
        var colors = settings.Get<LauncherMaterialCatalogSO>();
        LauncherVisualHost.Paint(shell, content.Load<Material>(colors.MasterMaterial), content.Load<Material>(colors.MaterialOf(level)));
    }

    /// <summary>Plants have the colours of the landscape. Parts of a launcher and posts have their origin anywhere, and none may be buried.</summary>
    private static void PutModel(SceneObject stand, string name, CoursePalette palette)
    {
        var model = stand.World.Get<ContentStore>().Load<Model>(name).Root;
        (palette.Foliage.Count > 0 ? Tint.Foliage(model, palette.Foliage[0]) : model).Instantiate(stand.Transform);
        stand.Transform.Position += new Vector3(0, MathF.Max(0, stand.Transform.Position.Y - BoundsOf(stand).Min.Y), 0);
    }
}
