/*
 * Plays levels in a TestCourse and checks where the flag of an ended run is planted: near the end,
 * off the roads, clear of obstacles, and on dry ground or afloat. A test enters a level, ends a
 * run, usually through EndAt, and reads LastPlanted from the spawner. Loops call ResetRun before
 * the next run, which clears that place. Another test changes the settings of a running level and
 * expects flag, curtains and finish to follow.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Physics;
using Environment.Props;
using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;
using Kestrun.LevelDesign;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>Flags at the ends of runs on shipped levels.</summary>
public sealed class FlagTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    /// <summary>
    /// Looked up on each read, so it gives the course now in the world. There has to be one, so
    /// enter a level first.
    /// </summary>
    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    private WhirlixRunDistanceFlagSpawner Flags => course.World.FindFirst<WhirlixRunDistanceFlagSpawner>()!;

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(8)]
    [InlineData(1, "{}")]
    public void Wherever_a_run_ends_its_flag_stands_beside_it_free_dry_and_off_the_road(int level, string? settings = null)
    {
        // An empty object sets no values, so that case checks the placing with defaults alone. It
        // has to be put in place before the level is entered.
        if (settings is not null)
            course.With("WhirlixSettings/RunFlags", settings);

        var stats = course.Enter(level);
        // The steps of 37 m also vary the distance from the road's line: z 50 gives u 1 and z 87
        // gives u 5. On a ridge that 5 shrinks to 2.
        for (var z = 50f; z < stats.GetWinDistanceMeters(); z += 37)
        {
            // Nobody stops on the slope of a ridge.
            var u = ((z % 11) - 5) * (Land.Ridges.LowWayAt(z) > 0 ? 0.4f : 1);
            // Nor in the air above a chasm: who falls has come to its edge.
            if (Land.Surface(Land.Line.At(z).X + u, z) < Land.PoseAt(z, u).Position.Y - 1)
                continue;

            var end = EndAt(z, u);

            var flag = Flags.LastPlanted!.Value;
            var where = $"{end} has its flag at {flag}.";
            Assert.True(Vector3.Distance(end, flag) is > 1.3f and < 8, where);
            Assert.True(Land.FromEdge(flag.X, flag.Z) > 0.5f || !HasRoomBesideRoad(end), where);
            // At the foot of a dam there is only water to stand in, but a run that ends dry has a dry flag.
            var isDry = end.Y >= Land.Surface(end.X, end.Z) && Land.Chasms.At(end.Z) is null;
            // Surface includes water while Height is the ground below it. After a dry end the flag
            // must therefore stand on the ground, otherwise on whichever Surface reports.
            Assert.True(MathF.Abs((isDry ? Land.Height(flag.X, flag.Z) : Land.Surface(flag.X, flag.Z)) - flag.Y) < 0.01f, where);
            // Turning the colliders into text makes a failure name what stands in the way.
            Assert.Empty(InTheWay(flag).Select(one => $"{where} There is {one.Object.Name}."));
            course.Whirlix.ResetRun();
            // Proves that the next round can't read the flag of this one by mistake.
            Assert.Null(Flags.LastPlanted);
        }
    }

    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void After_a_run_that_ends_on_a_second_road_or_where_it_parts_its_flag_stands_beside_both(int level)
    {
        course.Enter(level);
        foreach (var road in Land.Roads.All)
        {
            for (var z = road.Path.Z + 5; z < road.Path.ToZ; z += 13)
            {
                var aside = road.At(z, 0).X - Land.Line.At(z).X;
                // First the run ends on the second road, then on the main road at most 3 m towards
                // it: an offset of 10 becomes 3, one of -1.5 stays.
                Check(EndAt(z, aside));
                Check(EndAt(z, Math.Clamp(aside, -3, 3)));
            }
        }

        void Check(Vector3 end)
        {
            var flag = Flags.LastPlanted!.Value;
            var where = $"{end} has its flag at {flag}.";
            Assert.True(Land.FromSideRoad(flag.X, flag.Z) > 0.3f && Land.FromEdge(flag.X, flag.Z) > 0.5f, where);
            // Between the roads there is room just before the camera.
            Assert.True(flag.Z > end.Z, where);
            course.Whirlix.ResetRun();
        }
    }

    [Fact]
    public void After_a_run_that_ends_on_a_bridge_no_flag_comes_through_the_planks()
    {
        course.Enter(7);
        // Built from the level's data to learn where the planks lie, since the bridge drifts away
        // from the road's line.
        var deck = new BridgeDeck(TestCourse.Data(7).Bridges[0], Land.Line, Land.Chasms);
        for (var z = deck.FreeFrom; z <= deck.FreeTo; z += 8)
        {
            EndAt(z, u: deck.At(z).Middle.X - Land.Line.At(z).X);

            var (flag, planks) = (Flags.LastPlanted!.Value, deck.At(Flags.LastPlanted!.Value.Z));
            // Beside the planks any height will do. Between their edges the flag must stand
            // exactly at their height, with no tolerance.
            Assert.True(flag.X < planks.Left || flag.X > planks.Right || flag.Y == planks.Y, $"A run that ended at {z} m has its flag at {flag}.");
            course.Whirlix.ResetRun();
        }
    }

    [Fact]
    public void A_flag_leaves_the_place_of_a_crate_free_also_when_that_is_broken()
    {
        course.Enter(1);
        EndAt(60, u: 4);
        var free = Flags.LastPlanted!.Value;
        course.Whirlix.ResetRun();
        // The crate goes just where the first flag stood, and its first child is switched off as
        // if broken. The second run ends at the same spot, so only the crate can push the flag
        // away.
        course.Put(new Crate { Z = free.Z, U = free.X - Land.Line.At(free.Z).X }).Transform.Children[0].Object.IsActiveSelf = false;

        EndAt(60, u: 4);

        Assert.InRange(Vector3.Distance(free, Flags.LastPlanted!.Value), 0.8f, 5);
    }

    [Fact]
    public void After_a_fail_far_out_on_a_lake_the_flag_swims()
    {
        course.Enter(1);
        // NaN is not greater than 0.8, so the negated conditions let both loops start. During the
        // search Y holds the depth of the water, not a height.
        var lake = new Vector3(float.NaN);
        for (var z = 200f; z < 500 && !(lake.Y > 0.8f); z++)
        {
            for (var x = -60f; x < 60 && !(lake.Y > 0.8f); x++)
                lake = new Vector3(x, Land.Surface(x, z) - Land.Height(x, z), z);
        }

        var surface = Land.Surface(lake.X, lake.Z);
        course.Launch();
        // Puts the height of the water in place of the depth before the run ends there.
        course.Whirlix.FailInZone(lake with { Y = surface }, Vector3.UnitZ, new RunFail(surface, CoastThrough: false, CoastDragBonus: 0));

        var flag = Flags.LastPlanted!.Value;
        Assert.InRange(flag.Y - surface, -0.01f, 0.8f);
        Assert.InRange(Vector3.Distance(flag, lake with { Y = surface }), 1.3f, 8);
    }

    [Fact]
    public void New_settings_show_at_once_on_flags_curtains_and_the_finish()
    {
        course.With("WhirlixSettings/RunFlags", """{ "finish": { "levelEndScale": [1, 1, 1] } }""").Enter(1);
        Flags.Store = new SavedFlag(new Vector3(5, 0, 60));
        // The saved place is set after the level was entered, so the event is needed to bring it
        // onto the course.
        GameEvents.ReloadLevelData.Raise();
        course.Step();
        var (flag, curtain) = (Flags.Transform.Children[0], Flags.Object.GetInChildren<FlagDistanceCurtain>()!);
        var (finish, foot) = (course.World.FindFirst<FinishLine>()!, flag.Position);
        // No width has been set yet, so 300 is the default for both curtains.
        Assert.Equal((300, 300), (WidthOf(Flags), WidthOf(finish)));

        course.With("WhirlixSettings/RunFlags", """
            {
              "maxDistanceRecordFlagColor": "FF0000", "groundContactFineTuneMeters": 2, "curtainMaxHalfWidthMeters": 5,
              "finish": { "levelEndScale": [3, 3, 3] }
            }
            """);
        course.Step();
        // A half width of 5 m makes 10 m, and it must reach both curtains without entering the
        // level again.
        Assert.Equal((10, 10), (WidthOf(Flags), WidthOf(finish)));
        Assert.Equal(foot + new Vector3(0, 2, 0), flag.Position);
        Assert.Contains(flag.Object.GetAllInChildren<Renderer>(), static part => part.Overrides.GetColor("_BaseColor") is { R: > 0.99f, G: < 0.01f });
        Assert.Equal(new Vector3(3), finish.Transform.Find("FinishArch")!.LocalScale);

        course.With("WhirlixSettings/RunFlags", """{ "enableDistanceCurtain": false }""");
        // No step lies between the change and this check, so the curtain must go at once.
        Assert.Null(curtain.Z);

        static float WidthOf(Component owner) =>
            MathF.Round(owner.Object.GetInChildren<FlagDistanceCurtain>()!.Object.Require<MeshRenderer>().Bounds.Size.X);
    }

    /// <summary>Not on ridges, on bridges over chasms, and where the road is as wide as the picture.</summary>
    private bool HasRoomBesideRoad(Vector3 end)
    {
        var road = Land.Line.At(end.Z);
        return Land.Chasms.At(end.Z) is null && Land.Ridges.LowWayAt(end.Z) == 0 && road.HalfWidth < 6;
    }

    /// <summary>Puts the whirlix somewhere, lets the ground around it wake, and ends its run.</summary>
    private Vector3 EndAt(float z, float u)
    {
        course.Launch(power: 1);
        var place = Land.PoseAt(z, u).Position;
        course.Body.Position = place;
        // The body may move during these steps, so the run is ended at the place worked out from z
        // and u, not where the body has got to.
        course.Step(10);
        place = Land.PoseAt(z, u).Position;
        course.Whirlix.FailInZone(place, Vector3.UnitZ, new RunFail(null, CoastThrough: false, CoastDragBonus: 0));
        return place;
    }

    private IEnumerable<Collider> InTheWay(Vector3 flag)
    {
        var found = new Collider[16];
        // The centre is lifted 1 m above the flag's foot, and the inverted mask leaves out the
        // ground layers, which would otherwise be found beneath it.
        var count = course.Physics.OverlapBox(
            flag + new Vector3(0, 1, 0), new Vector3(0.3f, 0.9f, 0.3f), Quaternion.Identity,
            found, ~LayerMask.Of(Layers.Environment, Layers.Walkable));
        // Only the first count slots are filled. Triggers and colliders with a body don't count as
        // obstacles, which leaves fixed, solid ones.
        return found.Take(count).Where(one => one is { Body: null, IsTrigger: false });
    }
    /// <summary>
    /// Gives the same place on each request and ignores saving and deleting, so the flag under test
    /// can't be moved by the game.
    /// </summary>
    private sealed class SavedFlag(Vector3 place) : IMaxDistanceFlagStore
    {
        public void SaveFlagPosition(Vector3 position)
        {
        }

        public bool TryGetFlagPosition(out Vector3 position)
        {
            position = place;
            return true;
        }

        public void DeleteSavedFlag()
        {
        }
    }
}
