/*
 * Mows small meadows and checks what is cut, who hears of it, how the ground is marked, and how
 * grass comes back by a reset or by growing. AddMeadow lays out 400 tufts under a GrassManager,
 * and Drive moves the one GrassCutter over them along z = 5, a frame at each place. Wait lets time
 * pass, and MownAt reads the mark on the ground. Many calls go through static members of
 * GrassManager and GrassAreaQuery, so static state is reset before each test.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Game.Tests.Whirlix.Launch;
using Game.World.Grass;
using Game.World.Ground;
using TheOrvanel;

namespace Game.Tests.World;

public sealed class MowingTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly GrassSystem meadow;
    private readonly GrassCutter cutter;

    public MowingTests()
    {
        // Comes before the meadow is added, so that a reset doesn't wipe out what this test sets
        // up.
        StaticState.Reset();
        meadow = AddMeadow(world.Scenes.Create("Level"));
        // Stays off until Drive has put it in its place, so it cuts nothing where it was made.
        cutter = new SceneObject("Mower", world.Scenes.Active)
            .Add(new GrassCutter { Settings = new GrassCutterSettings { CutterRadius = 0.7f }, Enabled = false });
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_fast_mower_leaves_no_gaps()
    {
        var reports = new List<float>();
        meadow.CutGrassPercentageChanged += reports.Add;
        Drive(from: -3, to: 13, metresAFrame: 4);

        // Three of the twenty rows lie within reach.
        Assert.Equal(60, meadow.CutInstanceCount);
        // 60 of 400 tufts are 15 percent. The last report counts, as the share grows along the
        // way.
        Assert.Equal(15, reports[^1]);
    }

    [Fact]
    public void What_falls_is_told_once_with_its_kind()
    {
        var fallen = new List<CutTuft>();
        var cuts = 0;
        world.FindFirst<GrassManager>()!.GrassCut += (tufts, way) =>
        {
            Assert.True(way.X > 0);
            fallen.AddRange(tufts);
            cuts++;
        };
        Drive(from: -3, to: 13, metresAFrame: 4);
        Drive(from: -3, to: 13, metresAFrame: 4);

        Assert.Equal(60, fallen.DistinctBy(tuft => tuft.Position).Count());
        // The places -3, 1, 5, 9 and 13 have four ways between them, hence four cuts. The second
        // drive finds nothing standing and raises no event, not even on the jump back to -3, where
        // way.X would be negative.
        Assert.Equal((60, 4), (fallen.Count, cuts));
        Assert.All(fallen, tuft => Assert.Same(GrassKind.Common, tuft.Kind));
    }

    [Fact]
    public void Everything_stands_again_when_the_launcher_takes_the_whirlix_back()
    {
        using var launcher = new TestLauncher();
        var field = AddMeadow(launcher.World.Scenes.Active);
        GrassManager.CutEverywhere(Vector3.Zero, new Vector3(5, 0, 5), 1);
        Assert.NotEqual(0, field.CutInstanceCount);

        launcher.Launcher.ResetAfterRun();
        Assert.Equal(0, field.CutInstanceCount);
    }

    [Fact]
    public void A_meadow_that_was_asleep_when_the_launcher_reset_stands_too()
    {
        Drive(from: -3, to: 13, metresAFrame: 1);
        meadow.Object.IsActiveSelf = false;
        // Sent while the meadow sleeps, so the reset has to show once it wakes.
        GrassManager.ResetCutStateOnAllManagers();
        meadow.Object.IsActiveSelf = true;
        Assert.Equal(0, meadow.CutInstanceCount);

        // What stands can be mown again.
        Drive(from: -3, to: 13, metresAFrame: 1);
        Assert.Equal(60, meadow.CutInstanceCount);
    }

    [Fact]
    public void Grass_is_where_it_grows_or_where_something_was_cut_a_moment_ago()
    {
        Assert.True(GrassAreaQuery.IsOnGrass(new Vector3(5, 0, 5), 2.5f));
        Assert.False(GrassAreaQuery.IsOnGrass(new Vector3(15, 0, 5), 2.5f));

        // The point at x = 15 is farther than 2.5 m from the last tufts at 9.5, so a yes there can
        // come from the recent cut alone. Two frames later it has worn off, as the mower stands
        // still and cuts no more.
        Drive(from: 4, to: 6, metresAFrame: 1);
        Assert.True(GrassAreaQuery.IsOnGrass(new Vector3(15, 0, 5), 2.5f));
        world.Frame(0.02);
        world.Frame(0.02);
        Assert.False(GrassAreaQuery.IsOnGrass(new Vector3(15, 0, 5), 2.5f));

        meadow.Object.IsActiveSelf = false;
        Assert.False(GrassAreaQuery.IsOnGrass(new Vector3(5, 0, 5), 2.5f));
    }

    [Fact]
    public void Whoever_asks_while_grass_is_cut_hears_of_it_whenever_in_a_frame()
    {
        var asker = new SceneObject("Asker", world.Scenes.Active).Add<Asker>();

        // The meadow takes 20 frames to cross. The few more that are allowed make room for the
        // mower's reach beyond the edges and for the moment in which a cut is still remembered.
        Drive(from: -3, to: 13, metresAFrame: 0.5f);

        // 10 m of meadow at half a metre a frame.
        Assert.All(asker.Yes, yes => Assert.InRange(yes, 20, 25));
    }

    [Fact]
    public void A_radius_reaches_out_to_the_grass_beside()
    {
        // 2 m from the first row at z = 0: radii of 2.5 and 2.1 reach it and 1 doesn't. From z =
        // -4 even 2.5 is too short.
        var beside = new Vector3(5, 0, -2);

        Assert.True(GrassAreaQuery.IsOnGrass(beside, 2.5f));
        Assert.True(GrassAreaQuery.IsOnGrass(beside, 2.1f));
        Assert.False(GrassAreaQuery.IsOnGrass(beside, 1));
        Assert.False(GrassAreaQuery.IsOnGrass(new Vector3(5, 0, -4), 2.5f));
    }

    [Fact]
    public void The_ground_is_marked_where_grass_was_mown_and_nowhere_else()
    {
        Drive(from: -3, to: 5, metresAFrame: 1);

        Assert.InRange(MownAt(3), 200, 255);
        // x = -2 is on the mower's track but outside the meadow, and x = 8 is in the meadow but
        // was not reached. Neither may be marked.
        Assert.Equal(0, MownAt(-2));
        Assert.Equal(0, MownAt(8));

        GrassManager.ResetCutStateOnAllManagers();
        Assert.Equal(0, MownAt(3));
    }

    [Fact]
    public void What_grows_back_turns_the_ground_green_with_it_and_can_be_cut_again()
    {
        var clover = AddMeadow(world.Scenes.Active, new GrassKind { RegrowSeconds = 2, RequiredHeightForCut = 0.4f });
        // Both meadows lie on the same ground, so the common one is put to sleep and the marks
        // come from the clover alone.
        meadow.Object.IsActiveSelf = false;
        var percentages = new List<float>();
        clover.CutGrassPercentageChanged += percentages.Add;
        Drive(from: -3, to: 5, metresAFrame: 1);
        cutter.Enabled = false;
        Assert.InRange(MownAt(4), 200, 255);

        Wait(1);
        // After one of its two seconds the mark has faded to about half of 255.
        Assert.InRange(MownAt(4), 90, 150);
        Assert.NotEqual(0, clover.CutInstanceCount);

        var shares = new List<float>();
        clover.Object.GetInParents<GrassManager>()!.GrassCut += (tufts, _) => shares.AddRange(tufts.Select(tuft => tuft.Share));
        CutOne();
        // The tuft was about half grown, above the 0.4 that a cut requires, and its share tells
        // how much fell.
        Assert.InRange(Assert.Single(shares), 0.4f, 0.7f);

        Wait(0.5);
        CutOne();
        // Half a second is a quarter of the growth and less than 0.4, so this cut is refused and
        // no second share arrives.
        Assert.Single(shares);

        Wait(0.7);
        // The other tufts have had 2.2 seconds and stand again. The one cut later has had 1.2 and
        // is still counted.
        Assert.Equal(1, clover.CutInstanceCount);

        // Brings that tuft to 2.2 seconds as well. Had the refused cut set it back, it would have
        // had just 1.7 and still be missing.
        Wait(1);
        Assert.Equal((0, 0), (clover.CutInstanceCount, MownAt(4)));
        Assert.Equal(0, percentages[^1]);

        // Tufts are 0.5 m apart, so a radius of 0.3 around (4, 0, 5) takes exactly one.
        static void CutOne() => GrassManager.CutEverywhere(new Vector3(4, 0, 5), new Vector3(4, 0, 5), 0.3f);
    }

    [Fact]
    public void Grass_that_grows_leaves_no_garbage()
    {
        // So slow that the grass is still growing in the frame that is measured.
        AddMeadow(world.Scenes.Active, new GrassKind { RegrowSeconds = 1000 });
        Drive(from: -3, to: 5, metresAFrame: 1);
        cutter.Enabled = false;
        Wait(0.1);

        Assert.Equal(0, Garbage.Of(() => world.Frame(0.02)));
    }

    /// <summary>10 by 10 m.</summary>
    private static GrassSystem AddMeadow(Scene scene, GrassKind? kind = null)
    {
        // Whole numbers from 0 to 19, halved, put the tufts at 0 to 9.5 m on both axes.
        var tufts = from x in Enumerable.Range(0, 20)
                    from z in Enumerable.Range(0, 20)
                    select new GrassTuft(new Vector3(x, 0, z) / 2, 0.3f, Color32.White, Vector3.UnitY);
        var land = new SceneObject("Land", scene);
        land.Add<GrassManager>();
        var cell = new GrassCell(new GrassPlot([.. tufts], 100, kind));
        return new SceneObject("Tile", land.Transform).Add(new GrassSystem([cell], new Material("grass")));
    }

    private void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.02)
            world.Frame(0.02);
    }

    private void Drive(float from, float to, float metresAFrame)
    {
        // The place is set before the cutter is switched on, so one that was off begins at the
        // start of the track. One still on from an earlier drive is just moved.
        cutter.Transform.Position = new Vector3(from, 0, 5);
        cutter.Enabled = true;
        for (var x = from; x <= to; x += metresAFrame)
        {
            cutter.Transform.Position = new Vector3(x, 0, 5);
            world.Frame(0.02);
        }
    }

    /// <summary>What the ground's shader reads in the middle of the track. It doesn't look where nothing is said to be mown.</summary>
    private byte MownAt(float x)
    {
        if (!GroundMarks.Of(world).Mown.Contains(new Vector3(x, 0, 5)))
            return 0;

        var values = RenderScene.Of(world).Globals;
        var (picture, area) = ((Texture2D)values.GetTexture("_MownMap")!, values.GetVector("_MownArea"));
        Assert.InRange(MathF.Abs(x - area.X), 0, area.Z);
        // The map repeats over the land, so a place is scaled to pixels and wrapped. The mask does
        // this for negative numbers too, but needs a width that is a power of two: at 256, column
        // -8 becomes 248. The row uses the width as well, which takes the picture to be square.
        var (column, row) = (x * area.W * picture.Width, 5 * area.W * picture.Width);
        return picture.GetPixel((int)column & (picture.Width - 1), (int)row & (picture.Width - 1)).R;
    }

    /// <summary>Counts how often it hears of grass far from all meadows, which only a cut can bring.</summary>
    private sealed class Asker : Component, IPhysicsStep, IFrameUpdate, ILateUpdate
    {
        public int[] Yes { get; } = new int[3];

        public void PhysicsStep() => Ask(0);

        public void FrameUpdate() => Ask(1);

        public void LateUpdate() => Ask(2);

        private void Ask(int call) => Yes[call] += GrassAreaQuery.IsOnGrass(new Vector3(500, 0, 0), 2.5f) ? 1 : 0;
    }
}
