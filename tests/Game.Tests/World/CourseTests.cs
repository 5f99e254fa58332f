/*
 * Tests a course from its data to what is built from it: road, land heights, surfaces, meshes,
 * grass, plants and shadows, then how faulty level files are refused. Several geometry tests share
 * the data in Winding and lay surfaces, painter, picture and meshes over its land in that order,
 * as each is handed the one before. Loading tests write JSON into the test folder, add that to the
 * content index and run LevelPreparation. Refuse does so for levels that must fail, so other files
 * a level needs have to be written before it is called.
 */
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Scenery;
using Kestrun.LevelDesign;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

public sealed class CourseTests : IDisposable
{
    /// <summary>
    /// Road points are given as z, x, y: the third lies at z 120, 14 m to the side and 3 m up. The
    /// sand patch covers only positive u, so tests use the negative side as meadow.
    /// </summary>
    private static readonly CourseData Winding = new()
    {
        Length = 300,
        Road = [new(0), new(60), new(120, 14, 3), new(200, -10, -4, 1.8f), new(300, 0, 2)],
        Scatter = [new ScatterRule { Models = ["Tree"], Per100Metres = 40, GroupSize = 3, NearestToRoad = 4, On = WhirlixSurfaceType.Grass }],
        Patches = [new GroundPatch { Kind = WhirlixSurfaceType.Sand, FromZ = 100, ToZ = 160, FromU = 2, ToU = 20 }],
    };

    /// <summary>
    /// The test framework makes a new instance for each test case, so each gets its own land and
    /// its own folder, and no case sees files written by another.
    /// </summary>
    private readonly CourseLand land = new(Winding);
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void The_road_passes_its_points_without_a_kink()
    {
        Assert.Equal(14, land.Line.At(120).X, 0.01f);
        Assert.Equal(-4, land.Line.At(200).Y, 0.01f);
        // For directions of unit length, a dot product of 0.998 allows a turn of about 3.6 degrees
        // per metre. The last step asks at 300.5, so the line must also answer just past its end.
        for (var z = 0f; z < 300; z += 0.5f)
            Assert.True(Vector3.Dot(land.Line.DirectionAt(z), land.Line.DirectionAt(z + 1)) > 0.998f, $"kink at {z}");
    }

    [Fact]
    public void The_road_is_level_across_and_the_land_begins_at_its_height()
    {
        for (var z = 0f; z < 300; z += 3.7f)
        {
            var road = land.Line.At(z);
            Assert.Equal(road.Y, land.Height(road.X + road.HalfWidth, z), 0.001f);
            // One metre outside the left edge the land may differ from the road by 5 cm, while at
            // the right edge itself only 1 mm is allowed.
            Assert.Equal(road.Y, land.Height(road.X - road.HalfWidth - 1, z), 0.05f);
        }
    }

    [Fact]
    public void The_shadow_of_an_arch_lies_on_the_far_side_from_the_sun()
    {
        using var course = new TestCourse();
        var arch = SceneryModel.From(course.World.Get<ContentStore>().Load<Model>("props/RockArch"))!;
        // At azimuth 180 the shadow must fall towards larger z. At 45 degrees it is as long as the
        // arch is high, which lets the test compare it with the bounds of the model.
        var shadows = new GateShadows(new CourseLand(new CourseData()), new EnvironmentLighting { SunAzimuthDegrees = 180, SunHeightDegrees = 45 });

        // Build returns a function that yields the mesh, hence the second call. Without rotation
        // or scaling, the bounds of the arch need only the 100 m taken off to compare with those
        // of the shadow.
        var shadow = shadows.Build(SceneryItem.At(arch, new Placement("props/RockArch", new Vector3(0, 0, 100), Quaternion.Identity, 1)))().Bounds;

        // As far as the arch is high, and as wide.
        Assert.InRange(shadow.Max.Z - 100, arch.Bounds.Max.Y - 2, arch.Bounds.Max.Y + 4);
        // The near end must start at the foot of the arch, at most 2 m before its own bounds, so
        // the shadow does not float away from what casts it.
        Assert.InRange(shadow.Min.Z - 100, arch.Bounds.Min.Z - 2, 0);
        Assert.Equal(arch.Bounds.Size.X, shadow.Size.X, 5f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(8)]
    public void What_is_said_of_the_ground_around_a_place_holds_for_each_part_of_it(int level)
    {
        // WeightAround speaks for a square with sides of this length, so the places tested lie up
        // to half of it, 4 m, from the middle along each axis.
        const float reach = 8;
        var (data, random) = (TestCourse.Data(level), new Random(3));
        // Replaces the level's own bridges with one that swings 12 m aside, so the ground around
        // such a path is tested on each of the levels.
        data = data with { Bridges = [new BridgePath { Z = 540, ToZ = 690, Waypoints = [new(580, -12), new(650, -12)] }] };
        var land = new CourseLand(data);
        var surfaces = new CourseSurfaces(data, TestCourse.Settings.Get<CoursePalette>(data.Palette), land, []);
        var sure = 0;
        // The remainder walks z along the course again and again: with a length of 700, i = 1500
        // gives z = 100. The fixed seed makes a failure repeatable.
        for (var i = 0; i < 20_000; i++)
        {
            var (x, z) = (land.Line.At(i % data.Length).X + Around(112), i % data.Length);
            var place = new Vector2(x + Around(reach / 2), z + Around(reach / 2));
            // Null means that WeightAround gives no single weight for the whole square, so there
            // is nothing to compare. Places less than 0.6 m from the road's edge are passed over
            // too.
            if (land.FromEdge(place.X, place.Y) < 0.6f || surfaces.WeightAround(WhirlixSurfaceType.Grass, x, z, reach) is not { } expected)
                continue;

            sure++;
            Assert.Equal(expected, surfaces.WeightsAt(place.X, place.Y).WeightOf(WhirlixSurfaceType.Grass), 0.001f);
        }

        // Skipped places prove nothing. Without this lower bound the test would also pass if
        // WeightAround gave null everywhere; a quarter of the 20,000 tries must have had an
        // answer.
        Assert.InRange(sure, 5_000, 20_000);

        // Maps a random number in [0, 1) to [-metres, metres): 0.75 with 4 m gives 2.
        float Around(float metres) => ((2 * random.NextSingle()) - 1) * metres;
    }

    [Fact]
    public void Land_faces_up_and_has_no_gaps_between_stretches_and_levels_of_detail()
    {
        var surfaces = new CourseSurfaces(Winding, new CoursePalette(), land, []);
        var picture = new GroundPicture(land, new GroundPainter(surfaces, new CoursePalette()), []);
        var meshes = new LandMeshes(land, picture);
        // The two stretches meet at z = 48 with very different row steps, which is where a gap
        // between levels of detail would show.
        var fine = meshes.Build(16, 48, new RowSteps(1, 4, 16));
        var coarse = meshes.Build(48, 80, new RowSteps(16, 32, 32));

        // The area seen from above must match that of the mesh with a row at each step of 1. A
        // hole lowers the sum, and a triangle facing down is subtracted, so either would show once
        // it passes 32 square metres.
        Assert.Equal(AreaFromAbove(meshes.Build(16, 48, new RowSteps(1, 1, 1))), AreaFromAbove(fine), 32f);
        var border = fine.Positions.Where(position => position.Z == 48).ToHashSet();
        // The set drops equal positions, so this counts distinct ones: two for each offset across
        // the land.
        Assert.Equal(land.Offsets.Length * 2, border.Count);
        // Each border position of the fine mesh must occur in the coarse one. Positions are
        // compared exactly, without tolerance, since even a small difference would leave a crack.
        Assert.Superset(border, coarse.Positions.ToHashSet());
    }

    [Fact]
    public void Land_is_drawn_where_it_is_driven_on()
    {
        var surfaces = new CourseSurfaces(Winding, new CoursePalette(), land, []);
        var mesh = new LandMeshes(land, new GroundPicture(land, new GroundPainter(surfaces, new CoursePalette()), []))
            .Build(16, 144, CourseLand.Rows);

        // Three indices make a triangle. Its middle is compared with the land's height because a
        // flat triangle can cut through curved ground even where its corners lie right on it.
        var gaps = mesh.Indices.Chunk(3)
            .Select(corners => (mesh.Positions[corners[0]] + mesh.Positions[corners[1]] + mesh.Positions[corners[2]]) / 3)
            .Where(place => land.FromEdge(place.X, place.Z) is > 0.1f and < 110)
            .Select(place => MathF.Abs(place.Y - land.Height(place.X, place.Z))).ToList();

        // The average keeps the mesh close overall, while the maximum allows single triangles to
        // be off by up to 0.8 m. Average throws on an empty list, so a filter that lets nothing
        // through fails too.
        Assert.InRange(gaps.Average(), 0, 0.05f);
        Assert.InRange(gaps.Max(), 0, 0.8f);
    }

    [Fact]
    public void Grass_grows_on_grass_alone_and_up_to_the_road()
    {
        var surfaces = new CourseSurfaces(Winding, new CoursePalette(), land, []);
        var grass = new CourseGrass(
            land, surfaces, new GroundPicture(land, new GroundPainter(surfaces, new CoursePalette()), []),
            new CoursePlants([], new PlantKind(), 1));
        // Planted from 64 to 192 but checked from 66 to 190, which keeps the samples 2 m away from
        // both ends.
        var cells = grass.Plant(64, 192);

        for (var z = 66f; z < 190; z += 1.3f)
        {
            Assert.False(GrowsAt(z, 0));
            // Negative u is the side without sand, so 0.9 m beyond the edge grass has to grow
            // along the whole stretch.
            Assert.True(GrowsAt(z, -land.Line.At(z).HalfWidth - 0.9f), $"bare beside the road at {z}");
            Assert.True(GrowsAt(z, -45), $"bare hills at {z}");
        }

        // z 130 and u 10 lie inside the sand patch, which runs from z 100 to 160 and from u 2 to
        // 20.
        Assert.False(GrowsAt(130, 10));
        // Planting the same stretch a second time must give as many blades, so the count may not
        // depend on earlier calls.
        Assert.Equal(cells.Sum(cell => cell.Count), grass.Plant(64, 192).Sum(cell => cell.Count));

        bool GrowsAt(float z, float u) => cells.Any(cell => cell.GrowsAt(land.PoseAt(z, u).Position));
    }

    [Fact]
    public void Plants_stand_on_their_ground_off_the_road_and_always_at_the_same_places()
    {
        var surfaces = new CourseSurfaces(Winding, new CoursePalette(), land, []);
        var placements = Scatter(land);

        // The checks below pass on an empty list, so this makes sure they have something to look
        // at.
        Assert.True(placements.Count > 100);
        // The 4 m come from NearestToRoad in the scatter rule of Winding.
        Assert.All(placements, tree => Assert.True(land.FromEdge(tree.Position.X, tree.Position.Z) >= 4));
        Assert.All(placements, tree => Assert.Equal(land.Height(tree.Position.X, tree.Position.Z), tree.Position.Y, 0.05f));
        // The rule allows grass only, so no tree may stand where sand makes up half of the ground
        // or more.
        Assert.All(placements, tree => Assert.True(surfaces.WeightsAt(tree.Position.X, tree.Position.Z).WeightOf(WhirlixSurfaceType.Sand) < 0.5f));
        // A second land from the same data must give the same placements in the same order.
        Assert.Equal(placements, Scatter(new CourseLand(Winding)));
        // Nothing stops a beginner who misses the first bends.
        Assert.DoesNotContain(placements, tree => tree.Position.Z < 100 && land.FromEdge(tree.Position.X, tree.Position.Z) < 12);

        List<Placement> Scatter(CourseLand place) => new CourseScatter(Winding, place, surfaces, static _ => true).Place();
    }

    [Fact]
    public void What_looks_like_another_ground_is_another_ground()
    {
        var palette = new CoursePalette { Drifts = true };
        // The box is 2 m wide and 4 m long. The quarter turn comes first and the move second, so
        // it ends up covering x from -2 to 2 and z from 29 to 31. In the other order the turn
        // would swing the puddle 30 m out to the side.
        var puddle = GroundCover.Under(
            WhirlixSurfaceType.Ice, new Bounds(new(-1, 0, -2), new(1, 0, 2)),
            Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 9, 30));
        var surfaces = new CourseSurfaces(Winding, palette, land, [puddle]);
        var picture = new GroundPicture(land, new GroundPainter(surfaces, palette), []);
        // Both places are 11 m from the road's line, one on each side, and only the positive one
        // falls into the patch.
        var (meadow, sand) = (land.Line.At(130).X - 11, land.Line.At(130).X + 11);

        Assert.Equal(WhirlixSurfaceType.Grass, At(meadow, 130));
        Assert.Equal(WhirlixSurfaceType.Sand, At(sand, 130));
        Assert.Equal(WhirlixSurfaceType.Asphalt, At(land.Line.At(130).X, 130));
        Assert.True(picture.ColorAt(sand, 130).R > picture.ColorAt(meadow, 130).R + 60);
        // The puddle lies across the road: long to the sides, short ahead.
        Assert.Equal([WhirlixSurfaceType.Ice, WhirlixSurfaceType.Asphalt], [At(1.5f, 30), At(0, 31.5f)]);
        // With Drifts on, grass must win at one or more of the 300 metre marks, 2 m beside the
        // road's line. Where that happens is left open.
        Assert.Contains(Enumerable.Range(0, 300), z => At(land.Line.At(z).X + 2, z) == WhirlixSurfaceType.Grass);

        WhirlixSurfaceType At(float x, float z) => WhirlixSurfaceSampler.Choose(surfaces.WeightsAt(x, z), asphaltDominance: 0.25f);
    }

    [Fact]
    public void A_cliff_shows_the_layers_of_its_rock()
    {
        var data = new CourseData { Length = 300, Land = new LandShape { CliffHeight = 14, CliffDistance = 30 } };
        var palette = new CoursePalette { Strata = [new Color(1, 0, 0), new Color(0, 0, 1)] };
        var land = new CourseLand(data);
        var picture = new GroundPicture(land, new GroundPainter(new CourseSurfaces(data, palette, land, []), palette), []);

        // Samples the picture each 10 cm from x 25 to 44.9, a line that crosses the cliff set 30 m
        // out.
        var face = Enumerable.Range(0, 200).Select(i => picture.ColorAt(25 + (i * 0.1f), 100)).ToList();

        // Red, blue and red again, or the other way round.
        var layers = face.Where(color => color.G < 30).Select(color => color.R > color.B).ToList();
        // Pairs each layer sample with the next and counts the changes: red, blue, red makes two.
        // The upper bound refuses a face that flickers between colours from sample to sample.
        Assert.InRange(layers.Zip(layers.Skip(1)).Count(pair => pair.First != pair.Second), 2, 12);
    }

    [Theory]
    [MemberData(nameof(LevelRunTests.Levels), MemberType = typeof(LevelRunTests))]
    public void Signs_stand_outside_a_bend_and_point_along_it(int level)
    {
        var data = TestCourse.Data(level);
        var line = new CourseLand(data).Line;
        foreach (var sign in data.Props.Where(prop => prop.Model.Contains("Sign_", StringComparison.Ordinal)))
        {
            // A sign to the right counts as 1, any other as -1. Multiplying by it lets one
            // comparison serve both: a right sign at u -7 gives -7 and stands outside the bend.
            var way = sign.Model.EndsWith("Right", StringComparison.Ordinal) ? 1 : -1;
            Assert.True(sign.U * way < 0, $"The sign at {sign.Z} m stands on the inner side.");
            // Compares the heading at the sign with that 40 m before it. In a bend to the right
            // the x part grows, in one to the left it shrinks, and the factor makes both positive.
            Assert.True((line.DirectionAt(sign.Z).X - line.DirectionAt(sign.Z - 40).X) * way > 0, $"The sign at {sign.Z} m points the wrong way.");
        }
    }

    /// <summary>
    /// Each case pairs the field that the message must name with the JSON that holds the slip.
    /// Indices count from zero, so in "props[1].z" the first prop is good and the second at fault.
    /// A slip may need two lists, as with a ramp at 97 just before a gap at 100. The spaces inside
    /// the raw strings keep the JSON's quotation marks apart from the delimiters.
    /// </summary>
    [Theory]
    [InlineData("length", """ "length": 0 """)]
    [InlineData("length", """ "length": -700 """)]
    [InlineData("length", """ "length": 1e12 """)]
    [InlineData("grass", """ "grass": 100 """)]
    [InlineData("coinWorth", """ "coinWorth": -5 """)]
    [InlineData("land.hills", """ "land": { "hills": 100 } """)]
    [InlineData("road[1].z", """ "road": [{ "z": 0 }, { "z": -9 }] """)]
    [InlineData("road[1].z", """ "road": [{ "z": 0 }, { "z": 1e9 }] """)]
    [InlineData("road[1].x", """ "road": [{ "z": 0 }, { "z": 80, "x": 1e6 }] """)]
    [InlineData("road[0].halfWidth", """ "road": [{ "z": 0, "halfWidth": 1e6 }] """)]
    [InlineData("coins[0]", """ "coins": [null] """)]
    [InlineData("coins[0].count", """ "coins": [{ "z": 8, "count": -3 }] """)]
    [InlineData("coins[0].count", """ "coins": [{ "z": 8, "count": 2000000000 }] """)]
    [InlineData("coins[0].worth", """ "coins": [{ "z": 8, "worth": 0 }] """)]
    [InlineData("coins[0].u", """ "coins": [{ "z": 8, "u": 9000 }] """)]
    [InlineData("coins[0]", """ "coins": [{ "z": 8, "step": 500 }] """)]
    [InlineData("lakes[0].halfWidth", """ "lakes": [{ "z": 90, "halfLength": 9, "halfWidth": 0 }] """)]
    [InlineData("crates[0]", """ "crates": [{ "z": 8, "layers": 400 }] """)]
    [InlineData("crates[0].z", """ "crates": [{ "z": 7000 }] """)]
    [InlineData("props[1].z", """ "props": [{ "model": "props/Fence", "z": 9 }, { "model": "props/Fence", "z": 99999 }] """)]
    [InlineData("props[1].model", """ "props": [{ "model": "props/Fence", "z": 9 }, { "model": "props/Fense", "z": 9 }] """)]
    [InlineData("props[1].covers", """ "props": [{ "model": "props/Fence", "z": 9 }, { "model": "props/Windmill", "z": 9, "covers": "ice" }] """)]
    [InlineData("props[0].mill", """ "props": [{ "model": "props/Fence", "z": 9, "mill": { "degreesPerSecond": 9 } }] """)]
    [InlineData("props[0].treeFoliageForceLowMaterial", """ "props": [{ "model": "props/Fence", "z": 9, "treeFoliageForceLowMaterial": true }] """)]
    [InlineData("props[0].treeFoliageForceLowMaterial",
        """ "props": [{ "model": "plants/BerryBush", "z": 9, "treeFoliageForceLowMaterial": true }] """)]
    [InlineData("crates[1].crateId", """ "crates": [{ "z": 8, "crateId": "gate" }, { "z": 9, "crateId": "gate" }] """)]
    [InlineData("looks[0]", """ "looks": [{ "z": 9, "rotSpeed": 9 }] """)]
    [InlineData("looks[0]", """ "looks": [{ "z": 9, "materialImageEffect": "flim" }] """)]
    [InlineData("looks[0]", """ "looks": [{ "z": 9, "rainMultiplier": 1, "spawnAtPoint": true }] """)]
    [InlineData("looks[0].sceneLightingSwitch", """ "looks": [{ "z": 9, "sceneLightingSwitch": "Lighting/Nigth" }] """)]
    [InlineData("diamonds[0].disableOnCollect", """ "diamonds": [{ "z": 9, "disableOnCollect": false }] """)]
    [InlineData("diamonds[0].collectTarget", """ "diamonds": [{ "z": 9, "isPlain": true, "collectTarget": "uiCurrency" }] """)]
    [InlineData("palette", """ "palette": "Palettes/Gras" """)]
    [InlineData("lighting", """ "lighting": "Lighting/Nigth" """)]
    [InlineData("rows[0].every", """ "rows": [{ "model": "props/Fence", "fromZ": 0, "toZ": 9, "every": 0 }] """)]
    [InlineData("rows[0].toZ", """ "rows": [{ "model": "props/Fence", "fromZ": 0, "toZ": 1e999, "every": 2 }] """)]
    [InlineData("rows[0].toZ", """ "rows": [{ "model": "props/Fence", "fromZ": 90, "toZ": 9, "every": 2 }] """)]
    [InlineData("rails[0].startModel", """ "rails": [{ "z": 100, "toZ": 180, "hasRamp": true, "startModel": "props/Rail_Gate" }] """)]
    [InlineData("rails[0].suppressRampPhysicsCollisions", """ "rails": [{ "z": 100, "toZ": 180, "suppressRampPhysicsCollisions": true }] """)]
    [InlineData("rails[0]", """ "rails": [{ "z": 100, "toZ": 180, "startModel": "props/Nothing" }] """)]
    [InlineData("rails[0].toZ", """ "rails": [{ "z": 100, "toZ": 120 }] """)]
    [InlineData("bridges[0].toZ", """ "bridges": [{ "z": 100, "toZ": 400 }] """)]
    [InlineData("themes[0].toZ", """ "themes": [{ "z": 100, "toZ": 40 }] """)]
    [InlineData("patches[0].toU", """ "patches": [{ "fromZ": 9, "toZ": 40, "fromU": 9, "toU": -9 }] """)]
    [InlineData("plants[0].density", """ "plants": [{ "plant": "Plants/Wheat", "radius": 9, "density": 1000 }] """)]
    [InlineData("plants[0].density", """ "plants": [{ "plant": "Plants/Wheat", "radius": 9, "density": -1 }] """)]
    [InlineData("plants[0].mask", """ "plants": [{ "plant": "Plants/Wheat", "radius": 9, "mask": "Hart" }] """)]
    [InlineData("plants[0].painted", """ "plants": [{ "plant": "Plants/Wheat", "painted": ["10: 3 to 4"], "mask": "Heart" }] """)]
    [InlineData("plants[0].painted[1]", """ "plants": [{ "plant": "Plants/Wheat", "painted": ["10: 3 to 4", "10.2: 4 to 3"] }] """)]
    [InlineData("plants[0].painted[0]", """ "plants": [{ "plant": "Plants/Wheat", "painted": ["9999: 3 to 4"] }] """)]
    [InlineData("props[0].plant", """ "props": [{ "model": "props/Cabin", "z": 9, "plant": "Plants/Moss" }] """)]
    [InlineData("props[0].plant", """ "props": [{ "model": "props/Windmill", "z": 9, "plant": "Plants/Grass" }] """)]
    [InlineData("bridges[0].waypoints[0].z", """ "bridges": [{ "z": 100, "toZ": 180, "waypoints": [{ "z": 90, "u": 8 }] }] """)]
    [InlineData("roads[0].toZ", """ "roads": [{ "z": 100, "toZ": 90 }] """)]
    [InlineData("roads[0].toU", """ "roads": [{ "z": 100, "toZ": 300, "toU": 70 }] """)]
    [InlineData("roads[0].waypoints[0].u", """ "roads": [{ "z": 100, "toZ": 200, "waypoints": [{ "z": 110, "u": 30 }] }] """)]
    [InlineData("roads[0].roadMaterial", """ "roads": [{ "z": 100, "toZ": 200, "roadMaterial": "gold" }] """)]
    [InlineData("scatter[0].models", """ "scatter": [{ "per100Metres": 5 }] """)]
    [InlineData("scatter[0].per100Metres", """ "scatter": [{ "models": ["plants/Oak_A"], "per100Metres": -5 }] """)]
    [InlineData("scatter[0].farthestFromRoad", """ "scatter": [{ "models": ["plants/Oak_A"], "nearestToRoad": 40, "farthestFromRoad": 9 }] """)]
    [InlineData("roadStretches[0].toZ", """ "roadStretches": [{ "fromZ": 90, "toZ": 40, "surfaceType": "ice" }] """)]
    [InlineData("roadStretches[0].surfaceType", """ "roadStretches": [{ "surfaceType": "unknown" }] """)]
    [InlineData("gaps[0].z", """ "gaps": [{ "z": 5, "toZ": 15 }] """)]
    [InlineData("gaps[0].toZ", """ "gaps": [{ "z": 100, "toZ": 400 }] """)]
    [InlineData("gaps[0].toZ", """ "gaps": [{ "z": 690, "toZ": 705 }] """)]
    [InlineData("ramps[0].z", """ "gaps": [{ "z": 100, "toZ": 110 }], "ramps": [{ "z": 97 }] """)]
    [InlineData("props[0].z", """ "gaps": [{ "z": 100, "toZ": 110 }], "props": [{ "model": "props/Cabin", "z": 105, "u": 8 }] """)]
    [InlineData("roads[0].toZ", """ "gaps": [{ "z": 100, "toZ": 110 }], "roads": [{ "z": 70, "toZ": 150 }] """)]
    [InlineData("failZones[0].underwaterDisassembly",
        """ "failZones": [{ "z": 9, "halfLength": 2, "halfWidth": 2, "underwaterDisassembly": "Mud" }] """)]
    [InlineData("fall.failZRanges[0].maxDistanceFromLaunchMeters",
        """ "fall": { "failZRanges": [{ "minDistanceFromLaunchMeters": 9, "maxDistanceFromLaunchMeters": 5, "failWorldY": 0 }] } """)]
    [InlineData("horizon[0].model", """ "horizon": [{ "model": "props/Windmill", "azimuthDegrees": 0 }] """)]
    [InlineData("painting.pictures", """ "painting": { "pictures": ["A", "B", "C", "D", "E"], "fromZ": 0, "toZ": 9 } """)]
    [InlineData("painting.pictures[0]", """ "painting": { "pictures": ["None"], "fromZ": 0, "toZ": 9 } """)]
    [InlineData("painting.toZ", """ "painting": { "pictures": ["None"], "fromZ": 9, "toZ": 0 } """)]
    public async Task A_slip_in_a_level_is_told_with_file_line_and_field(string field, string slip)
    {
        // The brace is on the first line, the seed on the second and the slip on the third, which
        // is why the message must begin with (3).
        var fault = await Refuse($"{{\n\"seed\": 3,\n{slip} }}");

        Assert.StartsWith("levels/Slip.json(3)", fault.Message);
        // The quotation marks matter: without them, a message about 'coins[0].count' would also
        // satisfy a case that expects 'coins[0]'.
        Assert.Contains($"'{field}'", fault.Message);
    }

    [Fact]
    public async Task A_model_that_is_missing_is_told_by_its_name() =>
        Assert.Contains("'models/plants/Oka.glb'", (await Refuse("""{ "scatter": [{ "models": ["plants/Oka"] }] }""")).Message);

    [Fact]
    public async Task A_plant_that_would_fill_the_memory_is_told_with_its_own_file()
    {
        // The level itself is sound here. Its plant asks for too much, so the message must point
        // to the plant's settings and not to the level.
        folder.Write("settings/Plants/Slip.json", """{ "perSquareMetre": 1000 }""");

        var fault = await Refuse("""{ "plants": [{ "plant": "Plants/Slip", "radius": 9 }] }""");

        Assert.Contains("settings/Plants/Slip.json(1) at 'perSquareMetre'", fault.Message);
    }

    /// <summary>
    /// The missing name stands in the mesh, in the material beside a mesh that exists, or in the
    /// mesh of a single band.
    /// </summary>
    [Theory]
    [InlineData(""" "customMesh": "plants/Oka" """)]
    [InlineData(""" "customMesh": "plants/Oak_A", "material": "Oka" """)]
    [InlineData(""" "bands": { "low": { "customMesh": "plants/Oka" } } """)]
    public async Task A_plant_whose_model_is_missing_is_told_where_it_should_grow(string look)
    {
        folder.Write("settings/Plants/Slip.json", $"{{ {look} }}");

        var fault = await Refuse("""{ "plants": [{ "plant": "Plants/Slip", "radius": 9 }] }""");

        Assert.Contains("'plants[0]' grows 'Plants/Slip'", fault.Message);
        // The slash and the dot fit both a model and a material file, whatever the extension, yet
        // not a longer name.
        Assert.Contains("/Oka.", fault.Message);
    }

    [Fact]
    public async Task A_level_is_read_anew_with_its_colours_unless_there_is_a_slip_in_it()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        var settings = new SettingsStore(index);
        var levels = new LevelPreparation(new ContentStore(index).AddEngineTypes(), settings);
        Write(length: 300, road: "FF0000");
        index.Add(folder);
        await levels.Prepare("Tuned", default);
        Assert.False(levels.HasChanged("Tuned"));

        Write(length: 400, road: "0000FF");
        Assert.True(levels.HasChanged("Tuned"));
        // The settings are read anew before the level, so that the level prepared next can pick up
        // the blue road along with its new length.
        settings.ReadAnew();
        levels.PrepareAnew("Tuned");
        // A length of 4 is refused. The green written beside it must not show up later either.
        Write(length: 4, road: "00FF00");
        Assert.Throws<ContentException>(() => levels.PrepareAnew("Tuned"));

        // After the failed attempt, Prepare must still give the last good level, with 400 m and
        // blue, rather than the broken file or the first version.
        var level = await levels.Prepare("Tuned", default);
        Assert.Equal((400, Color.FromHex("0000FF")), (level.Land.Length, level.Palette.Road));

        void Write(int length, string road)
        {
            // With two dollar signs, single braces are plain JSON and only double braces insert a
            // value.
            folder.Write("levels/Tuned.json", $$"""{ "palette": "Palettes/Tuned", "length": {{length}} }""");
            folder.Write("settings/Palettes/Tuned.json", $$"""{ "road": "{{road}}" }""");
        }
    }

    /// <summary>
    /// Index, stores and preparation are made anew on each call, so nothing read earlier can hide a
    /// slip. The test folder joins the folder that FindFolder returns, so a level can name models
    /// from there. ThrowsAsync accepts exactly ContentException, not a type derived from it.
    /// </summary>
    private async Task<ContentException> Refuse(string level)
    {
        folder.Write("levels/Slip.json", level);
        var index = new ContentIndex(ContentIndex.FindFolder());
        index.Add(folder);
        var levels = new LevelPreparation(new ContentStore(index).AddEngineTypes(), new SettingsStore(index));
        return await Assert.ThrowsAsync<ContentException>(() => levels.Prepare("Slip", default));
    }

    /// <summary>Triangles that face down would count negative.</summary>
    private static float AreaFromAbove(Mesh mesh)
    {
        var area = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Positions[mesh.Indices[i]], mesh.Positions[mesh.Indices[i + 1]], mesh.Positions[mesh.Indices[i + 2]]);
            // Half the y part of the cross product is the triangle's area projected onto the
            // ground, so slopes count by their footprint only. With a at the origin, b at z 1 and
            // c at x 1 it gives 0.5; with b and c swapped, -0.5.
            area += Vector3.Cross(b - a, c - a).Y / 2;
        }

        return area;
    }
}
