using Game.World;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>Puts the launcher anywhere on the course, so that a place can be tried without the way there. Its views go with it.</summary>
public static class TestLauncherPositioner
{
    /// <summary>Further from the road the land rises to its end.</summary>
    private const float FarthestFromRoad = 100;

    /// <summary>Its x and z.</summary>
    public static Vector2 GetPlace(GameWorld world)
    {
        var place = LauncherOf(world)?.Transform.Position ?? default;
        return new Vector2(place.X, place.Z);
    }

    /// <summary>Gives up a run that goes on. The launcher stands on the ground and looks along the road.</summary>
    /// <param name="place">X and z, or what lies nearest to them on the land; null for the start of the course.</param>
    public static void Apply(GameWorld world, Vector2? place)
    {
        // The next one is put there when it is built.
        if (LauncherOf(world) is not { } launcher)
            return;

        launcher.GiveUpRun();
        var (position, rotation) = PoseAt(world, place);
        launcher.Transform.SetPose(position, rotation);
        // Flags and other marks on the course count from here.
        if (!launcher.IsThrowing && launcher.CurrentWhirlix is { HasLaunched: false })
            launcher.ResetAfterRun();
    }

    /// <summary>The same for a place that may be where the launcher stands. Then nothing happens, and a run goes on.</summary>
    public static void Follow(GameWorld world, Vector2? place)
    {
        if (LauncherOf(world)?.Transform.Position is { } here && Vector3.Distance(here, PoseAt(world, place).Position) > 0.01f)
            Apply(world, place);
    }

    private static (Vector3 Position, Quaternion Rotation) PoseAt(GameWorld world, Vector2? place)
    {
        if (place is not { } wanted || world.FindFirst<LevelCourse>() is not { Land: var land })
            return (Vector3.Zero, Quaternion.Identity);

        var z = Math.Clamp(wanted.Y, 0, land.Length);
        var road = land.Line.At(z).X;
        var x = Math.Clamp(wanted.X, road - FarthestFromRoad, road + FarthestFromRoad);
        return (new Vector3(x, land.Surface(x, z), z), Rotations.Look(land.Line.DirectionAt(z).Planar()));
    }

    private static WhirlixLauncherController? LauncherOf(GameWorld world) => world.FindFirst<WhirlixLauncherController>(includeInactive: true);
}
