using Game.World;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>Puts the launcher anywhere on the course, so that a place can be tried without the way there. Its views go with it.</summary>
public static class TestLauncherPositioner
{
    public static Vector2 GetPlace(GameWorld world) => LauncherOf(world).Transform.Position is var place ? new Vector2(place.X, place.Z) : default;

    /// <summary>Gives up a run that goes on. The launcher stands on the ground and looks along the road.</summary>
    /// <param name="place">X and z; null for the start of the course.</param>
    public static void Apply(GameWorld world, Vector2? place)
    {
        var launcher = LauncherOf(world);
        launcher.GiveUpRun();
        var (x, z) = (place?.X ?? 0, place?.Y ?? 0);
        var course = world.FindFirst<LevelCourse>()?.Ground;
        launcher.Transform.SetPose(
            new Vector3(x, place is null ? 0 : course?.Surface(x, z) ?? 0, z),
            place is null || course is null ? Quaternion.Identity : Rotations.Look(course.Line.DirectionAt(z).Planar()));
    }

    private static WhirlixLauncherController LauncherOf(GameWorld world) => world.FindFirst<WhirlixLauncherController>(includeInactive: true)!;
}
