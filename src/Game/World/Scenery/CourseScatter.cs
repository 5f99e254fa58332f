using Environment.Props;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.World.Scenery;

/// <summary>A model's place in the world.</summary>
/// <param name="IsObstacle">Whether it stops a whirlix, if its model can.</param>
/// <param name="SeenWithin">Farther away it isn't drawn.</param>
public readonly record struct Placement(
    string Model, Vector3 Position, Quaternion Rotation, float Scale, bool IsObstacle = true, float SeenWithin = float.PositiveInfinity)
{
    /// <summary>Null for all that isn't a mill, and for mills that turn as all do.</summary>
    public MillSettings? Mill { get; init; }

    /// <summary>See <see cref="CourseProp.TreeFoliageForceLowMaterial"/>.</summary>
    public bool IsForcedLow { get; init; }

    public Matrix4x4 Matrix =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);
}

/// <summary>Spreads plants and rocks by the rules of a course. The same data always gives the same places.</summary>
/// <param name="canStop">Whether a whirlix runs into a model.</param>
internal sealed class CourseScatter(CourseData data, CourseLand land, CourseSurfaces surfaces, Predicate<string> canStop)
{
    // Whoever still learns to steer leaves the road here, and should roll out on open ground instead of breaking at a tree.
    private const float OpenMetres = 230;
    private const float OpenFromRoad = 14;

    private readonly List<Placement> placements = [];

    public List<Placement> Place()
    {
        for (var i = 0; i < data.Scatter.Count; i++)
            Spread(data.Scatter[i], new Random((data.Seed * 1000) + i));

        return placements;
    }

    private static float Around(Random random, float radius) => ((random.NextSingle() * 2) - 1) * radius;

    private void Spread(ScatterRule rule, Random random)
    {
        var from = MathF.Max(rule.FromZ, CourseLand.StartZ);
        var to = MathF.Min(rule.ToZ, data.Length + (CourseLand.Beyond / 2));
        var groups = (int)((to - from) / 100 * rule.Per100Metres / Math.Max(1, rule.GroupSize));
        for (var group = 0; group < groups; group++)
        {
            // Evenly along the road with some play, so that no stretch stays empty by chance.
            var z = from + ((to - from) * (group + random.NextSingle()) / groups);
            // Denser near the road, where they are seen, thin towards the hills.
            var offset = float.Lerp(rule.NearestToRoad, rule.FarthestFromRoad, MathF.Pow(random.NextSingle(), 1.7f));
            var side = random.Next(2) == 0 ? -1 : 1;
            for (var i = 0; i < Math.Max(1, rule.GroupSize); i++)
                AddCopy(rule, random, z, side * offset);
        }
    }

    private void AddCopy(ScatterRule rule, Random random, float groupZ, float offset)
    {
        var spread = rule.GroupSize > 1 ? rule.GroupRadius : 0;
        var z = groupZ + Around(random, spread);
        var road = land.Line.At(z);
        var x = road.X + (MathF.Sign(offset) * road.HalfWidth) + offset + Around(random, spread);
        var scale = float.Lerp(rule.SmallestScale, rule.LargestScale, random.NextSingle());
        var rotation = Rotations.FromEuler(0, random.NextSingle() * 360, 0);
        var model = rule.Models[random.Next(rule.Models.Count)];
        if (rule.IsObstacle && IsOpen(x, z) && canStop(model))
            x += MathF.Sign(offset) * OpenFromRoad;

        if (land.FromEdge(x, z) < rule.NearestToRoad || !GrowsAt(rule, x, z) || IsKeptFree(x, z))
            return;

        placements.Add(new Placement(model, new Vector3(x, land.Height(x, z) - 0.03f, z), rotation, scale, rule.IsObstacle, rule.SeenWithin));
    }

    private bool IsKeptFree(float x, float z)
    {
        var u = x - land.Line.At(z).X;
        return land.Chasms.FromRim(x, z) < 1
            || land.Basins.Contains(x, z) || land.FromSideRoad(x, z) < 2 || Array.Exists(land.Clearings, strip => strip.Contains(z, u));
    }

    private bool IsOpen(float x, float z) => z < OpenMetres && land.FromEdge(x, z) < OpenFromRoad;

    private bool GrowsAt(ScatterRule rule, float x, float z) =>
        rule.On == WhirlixSurfaceType.Unknown || surfaces.LandAt(x, z).WeightOf(rule.On) > 0.5f;
}
