namespace Game.World.Courses;

/// <summary>A model's place in the world.</summary>
public readonly record struct Placement(string Model, Vector3 Position, Quaternion Rotation, float Scale);

/// <summary>Turns a course's rules and props into places. The same data always gives the same ones.</summary>
internal static class CourseScatter
{
    public static List<Placement> Place(CourseData data, CourseGround ground)
    {
        var placements = new List<Placement>();
        for (var i = 0; i < data.Scatter.Count; i++)
            Spread(data.Scatter[i], new Random((data.Seed * 1000) + i), data, ground, placements);

        foreach (var prop in data.Props)
        {
            var (position, rotation) = ground.PoseAt(prop.Z, prop.U);
            placements.Add(new Placement(
                prop.Model,
                position + (Vector3.UnitY * prop.Lift),
                rotation * Rotations.FromEuler(0, prop.YawDegrees, 0),
                prop.Scale));
        }

        return placements;
    }

    private static void Spread(ScatterRule rule, Random random, CourseData data, CourseGround ground, List<Placement> placements)
    {
        var from = MathF.Max(rule.FromZ, ground.StartZ);
        var to = MathF.Min(rule.ToZ, data.Length + (CourseGround.Beyond / 2));
        var groups = (int)((to - from) / 100 * rule.Per100Metres / Math.Max(1, rule.GroupSize));
        for (var group = 0; group < groups; group++)
        {
            // Evenly along the road with some play, so that no stretch stays empty by chance.
            var z = from + ((to - from) * (group + random.NextSingle()) / groups);
            // Squared: dense near the road, where they are seen, thin towards the hills.
            var offset = float.Lerp(rule.NearestToRoad, rule.FarthestFromRoad, MathF.Pow(random.NextSingle(), 1.7f));
            var side = random.Next(2) == 0 ? -1 : 1;
            for (var i = 0; i < Math.Max(1, rule.GroupSize); i++)
                AddCopy(rule, random, ground, z, side * offset, placements);
        }
    }

    private static void AddCopy(ScatterRule rule, Random random, CourseGround ground, float z, float offset, List<Placement> placements)
    {
        var spread = rule.GroupSize > 1 ? rule.GroupRadius : 0;
        var at = z + (((random.NextSingle() * 2) - 1) * spread);
        var road = ground.Line.At(at);
        var x = road.X + (MathF.Sign(offset) * road.HalfWidth) + offset + (((random.NextSingle() * 2) - 1) * spread);
        var scale = float.Lerp(rule.SmallestScale, rule.LargestScale, random.NextSingle());
        var yaw = random.NextSingle() * 360;
        var model = rule.Models[random.Next(rule.Models.Count)];
        if (ground.FromEdge(x, at) < rule.NearestToRoad)
            return;

        placements.Add(new Placement(model, new Vector3(x, ground.Height(x, at) - 0.03f, at), Rotations.FromEuler(0, yaw, 0), scale));
    }
}
