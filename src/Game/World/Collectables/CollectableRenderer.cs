using Engine.Content;
using Engine.Graphics;
using Utilities;
using Utilities.Quality;

namespace Environment.Collectables;

/// <summary>
/// Draws the coins and diamonds that stand on a level. Near ones turn one after the other, so that waves run along their rows, and now and then
/// one of them glints.
/// </summary>
internal sealed class CollectableRenderer(CollectableRow row) : Renderer
{
    /// <summary>Beyond it they are dots even in large windows.</summary>
    private const float SeenWithin = 220;
    private const float DegreesPerSecond = 110;

    /// <summary>
    /// What hangs above the eye has been missed. Nearer than this it shrinks, or it would pass behind the counters as if it had been taken.
    /// </summary>
    private const float WholeFrom = 11;
    private const float GoneBefore = 5;

    private Dictionary<string, CollectableModel> models = [];
    private QualityController? quality;
    private QualityBandSettingsSO settings = null!;

    public override Bounds Bounds { get; } = row.All.Aggregate(Bounds.Empty, static (all, thing) => all.Include(thing.Middle)).Expand(1);

    protected override void OnCreated()
    {
        models = CollectableModel.LoadAll(World, row.All);
        (quality, settings) = (World.Find<QualityController>(), World.Settings<QualityBandSettingsSO>());
    }

    protected override void Submit(DrawList draws)
    {
        var eye = draws.CameraToWorld.Translation;
        var turn = (float)(World.Clock.Time * DegreesPerSecond % 360);
        var awakeWithin = settings.PickupAnimatorMaxDistanceMeters.Get(quality?.GetCurrentAllowedBand() ?? QualityBand.High);
        foreach (var thing in row.Between(eye.Z - SeenWithin, eye.Z + SeenWithin))
        {
            if (!thing.IsLeft)
                continue;

            var isAwake = MathF.Abs(thing.Place.Z - eye.Z) <= awakeWithin;
            var yaw = isAwake ? thing.YawDegrees + turn : thing.YawDegrees;
            if (models[thing.Model].Submit(draws, thing.Place, yaw, thing.Scale * ShareOf(thing.Middle, eye)) && isAwake && !draws.IsShadowPass)
                Glint.Submit(draws, thing, World.Clock.Time);
        }
    }

    private static float ShareOf(Vector3 thing, Vector3 eye) =>
        thing.Y > eye.Y ? Numbers.SmoothStep(GoneBefore, WholeFrom, Vector3.Distance(thing, eye)) : 1;
}

/// <summary>A model with its levels of detail, from near to far.</summary>
internal sealed class CollectableModel(Model model)
{
    /// <summary>Part of the picture's height below which the next coarser level is shown.</summary>
    private static readonly float[] LevelHeights = [0.25f, 0.06f, 0.006f];

    /// <summary>What fills less is not missed.</summary>
    private const float SmallestHeight = 0.002f;

    private readonly ModelNode[] levels = [.. model.Root.Children];

    public static Dictionary<string, CollectableModel> LoadAll(GameWorld world, IEnumerable<Collectable> things) =>
        things.Select(static thing => thing.Model).Distinct()
            .ToDictionary(static name => name, name => new CollectableModel(world.Get<ContentStore>().Load<Model>(name)));

    /// <returns>Whether it can be seen.</returns>
    public bool Submit(DrawList draws, Vector3 foot, float yawDegrees, float scale)
    {
        var size = levels[0].Mesh!.Bounds.Size.Y * scale;
        var height = draws.ScreenHeight(foot, size);
        var bounds = Bounds.FromCenter(foot + new Vector3(0, size / 2, 0), new Vector3(size));
        if (height < SmallestHeight || !draws.SeesStanding(bounds))
            return false;

        draws.Place(bounds);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yawDegrees));
        var matrix = new Matrix4x4(
            cos * scale, 0, -sin * scale, 0,
            0, scale, 0, 0,
            sin * scale, 0, cos * scale, 0,
            foot.X, foot.Y, foot.Z, 1);
        var shown = levels[draws.ChooseLevel(height, LevelHeights, levels.Length)];
        draws.Add(shown.Mesh!, shown.Materials, matrix);
        return true;
    }
}
