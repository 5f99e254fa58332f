/*
 * Plants fields on a flat course and checks where their tufts stand, how they displace or thicken
 * the grass, and how pictures, painted cells and layouts shape them. The Plant overloads wrap a
 * patch into PlantFields, and Garden builds the CourseGrass from these. The resulting plots are
 * grouped by kind, and Places turns each into the positions of its tufts. Tests then compare those
 * positions with the borders of the patch.
 */
using System.Globalization;
using System.Numerics;
using Engine.Graphics;
using Game.World.Courses;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

public sealed class PlantTests
{
    /// <summary>
    /// Without hills and valley the land stays plain, so its shape doesn't disturb where things
    /// grow.
    /// </summary>
    private static readonly CourseData Level = new() { Length = 200, Land = new LandShape { Hills = 0, Valley = 0 } };
    private static readonly PlantKind Wheat = new() { Height = 0.7f, Head = GrassHead.Ear };
    /// <summary>
    /// 40 m long and 30 m wide, with its middle at U = 20, from which the tests on rows measure.
    /// </summary>
    private static readonly PlantPatch Field = new() { FromZ = 40, ToZ = 80, FromU = 5, ToU = 35 };

    private readonly CourseLand land = new(Level);

    [Theory]
    [InlineData(PlantLayout.Even)]
    [InlineData(PlantLayout.Rows)]
    [InlineData(PlantLayout.Grid)]
    [InlineData(PlantLayout.Rings)]
    [InlineData(PlantLayout.Clumps)]
    public void A_plant_grows_on_its_patch_in_place_of_the_grass(PlantLayout layout)
    {
        var tufts = Plant(Field with { Layout = layout, Spacing = 2 });
        // Single also checks that there is just one kind besides the wheat, which is the grass.
        var (wheat, grass) = (tufts[Wheat], tufts.Single(kind => kind.Key != Wheat).Value);

        Assert.True(wheat.Length > 200);
        // Half a metre is allowed beyond each border, as tufts don't stand exactly on their
        // places.
        Assert.All(wheat, place => Assert.True(place is { X: > 4.5f and < 35.5f, Z: > 39.5f and < 80.5f }));
        Assert.Contains(grass, place => place.X < -5);
        // Clumps leave room between them where grass may grow on. For the other layouts a margin
        // of 1 m inside the border is left out.
        if (layout != PlantLayout.Clumps)
            Assert.DoesNotContain(grass, place => place is { X: > 6 and < 34, Z: > 41 and < 79 });
    }

    /// <summary>
    /// The remainder is the distance to the nearest row, with rows every 2 m from the middle at 20.
    /// A tuft at 22.3 gives 0.3 and passes, one at 23 stands in the gap, gives 1 and fails.
    /// </summary>
    [Fact]
    public void Rows_leave_gaps_to_look_through() =>
        Assert.All(
            Plant(Field with { Layout = PlantLayout.Rows, Spacing = 2 })[Wheat],
            place => Assert.InRange(MathF.Abs(MathF.IEEERemainder(place.X - 20, 2)), 0, 0.5f));

    [Fact]
    public void A_picture_says_where_plants_grow()
    {
        // Black above, white below: only the half that is nearer to the launcher.
        var picture = Texture2D.FromPixels(1, 2, [0, 0, 0, 255, 255, 255, 255, 255]);

        // The patch runs from 40 to 80, so its nearer half ends at 60, with 1 m to spare on both
        // sides.
        Assert.All(Plant(Field, picture)[Wheat], place => Assert.InRange(place.Z, 39, 61));
    }

    [Theory]
    [InlineData(MaskChannel.Red, 0, true)]
    [InlineData(MaskChannel.Red, 0.6f, false)]
    [InlineData(MaskChannel.Green, 0, false)]
    [InlineData(MaskChannel.Alpha, 0.9f, true)]
    [InlineData(MaskChannel.Luma, 0.1f, true)]
    [InlineData(MaskChannel.Luma, 0.2f, false)]
    public void A_colour_of_a_picture_counts_from_its_threshold_on_and_the_other_way_round(MaskChannel channel, float threshold, bool grows)
    {
        // Red is 127 of 255, about 0.498, so it passes a threshold of 0 but not 0.6. Green is 0
        // and doesn't grow even at a threshold of 0.
        var picture = Texture2D.FromPixels(1, 1, [127, 0, 0, 255]);
        var patch = Field with { MaskChannel = channel, MaskThreshold = threshold };

        Assert.Equal(grows, Plant(patch, picture).ContainsKey(Wheat));
        // Turned round, red becomes about 0.502, green 1, and luma stays high, all above 0.4. The
        // full alpha becomes 0, so it is the one channel where nothing grows.
        Assert.Equal(channel != MaskChannel.Alpha, Plant(patch with { InvertMask = true, MaskThreshold = 0.4f }, picture).ContainsKey(Wheat));
    }

    [Fact]
    public void Painted_plants_stand_on_any_ground_each_in_its_cell_and_stay_when_more_is_painted()
    {
        // A metre to each side, by its rows.
        var square = Enumerable.Range(0, 10).Select(row => string.Create(CultureInfo.InvariantCulture, $"{50 + (row / 5f)}: 5 to 7"));
        // Ten rows, 0.2 m apart from 50 on, each from 5 to 7, make 2 by 2 m. The numbers are
        // written with the invariant culture, so the decimal point is the same on each machine.
        var one = Paint([.. square]);
        var more = Paint([.. square, "52: 5 to 7", "60: -20 to -9"]);

        // Four square metres at the plant's density, give or take ten tufts.
        Assert.Equal(Wheat.PerSquareMetre * 4, one[Wheat].Length, 10f);
        Assert.All(one[Wheat], static place => Assert.True(place is { X: > 4.7f and < 7.3f, Z: > 49.7f and < 52.3f }));
        // The tufts of the small painting must be found at exactly the same positions in the
        // larger one, so painting more doesn't shuffle what stands.
        Assert.Subset(more[Wheat].ToHashSet(), one[Wheat].ToHashSet());
        Assert.DoesNotContain(
            one.Single(static kind => kind.Key != Wheat).Value, static place => place is { X: > 5.5f and < 6.5f, Z: > 50.5f and < 51.5f });

        // The rows go in twice, as text in the patch and as PlantedCells in the field.
        Dictionary<GrassKind, Vector3[]> Paint(string[] rows) => Plant(1, new PlantField(
            new PlantPatch { Plant = "Plants/Wheat", Painted = rows }, Wheat, WhirlixSurfaceType.Unknown, null, land.Line)
        {
            Painted = new PlantedCells(rows),
        });
    }

    [Theory]
    [InlineData(PlantLayout.Rows)]
    [InlineData(PlantLayout.Clumps)]
    public void A_layout_fills_what_was_painted(PlantLayout layout)
    {
        // Fifty rows, 0.2 m apart, cover 50 to 60, so the painted area is 10 by 10 m.
        string[] rows = [.. Enumerable.Range(0, 50).Select(row => string.Create(CultureInfo.InvariantCulture, $"{50 + (row / 5f)}: 5 to 15"))];
        var patch = new PlantPatch { Plant = "Plants/Wheat", Painted = rows, Layout = layout, Spacing = 2 };

        var wheat = Plant(1, new PlantField(patch, Wheat, WhirlixSurfaceType.Unknown, null, land.Line) { Painted = new PlantedCells(rows) })[Wheat];

        Assert.True(wheat.Length > 100);
        Assert.All(wheat, static place => Assert.True(place is { X: > 4.5f and < 15.5f, Z: > 49.5f and < 60.5f }));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void Plants_share_a_patch_row_by_row_or_mixed(int rowsEach)
    {
        var patch = Field with { Others = ["Plants/Poppies"], Layout = PlantLayout.Rows, RowsEach = rowsEach };
        var poppies = new PlantKind { Height = 0.5f };

        var tufts = Plant(1, Share(patch, Wheat, 0), Share(patch, poppies, 1));

        // Rounds to whole metres from the middle of the patch, which gives each tuft the number of
        // its row.
        HashSet<int> RowsOf(PlantKind kind) => [.. tufts[kind].Select(place => (int)MathF.Round(place.X - 20))];
        var shared = RowsOf(Wheat).Intersect(RowsOf(poppies)).Count();
        Assert.InRange(tufts[Wheat].Length / (float)tufts[poppies].Length, 0.8f, 1.25f);
        // Without a number of rows each, both plants must meet in at least one row. With two rows
        // each they may share none.
        Assert.Equal(rowsEach == 0, shared > 0);
    }

    [Fact]
    public void Designers_hear_of_plants_that_find_no_place()
    {
        using var log = new LogLines("plants[");

        // The same patch twice: the first field asks for grass ground and finds it, the second
        // asks for sand, which this course doesn't have. Single makes sure that the first isn't
        // named.
        Garden(1, Share(Field, Wheat, 0),
            new PlantField(Field, Wheat, WhirlixSurfaceType.Sand, null, land.Line) { Name = "plants[1], Plants/Reed" })
            .WarnOfBarrenFields();

        Assert.Contains("plants[1], Plants/Reed", Assert.Single(log.All), StringComparison.Ordinal);
    }

    [Fact]
    public void A_level_may_have_little_grass_and_a_patch_much()
    {
        var meadow = Plant(Field with { Plant = null, Grass = 4 }, kind: null, grass: 0.25f).Single().Value;
        // Counts two areas of the same size, 28 by 38 m, one inside the patch and one mirrored on
        // the other side of the road.
        var (thick, thin) = (
            meadow.Count(place => place is { X: > 6 and < 34, Z: > 41 and < 79 }),
            meadow.Count(place => place is { X: < -6 and > -34, Z: > 41 and < 79 }));

        // The patch asks for four times the grass, so the ratio should be near 4 although the
        // level has just a quarter of the usual.
        Assert.InRange(thick / (float)thin, 3, 5);
        Assert.Empty(Plant(Field, kind: null, grass: 0));
    }

    private Dictionary<GrassKind, Vector3[]> Plant(PlantPatch patch, Texture2D? picture = null) => Plant(patch, Wheat, 1, picture);

    private Dictionary<GrassKind, Vector3[]> Plant(PlantPatch patch, PlantKind? kind, float grass, Texture2D? picture = null) =>
        Plant(grass, new PlantField(patch, kind, WhirlixSurfaceType.Grass, picture, land.Line));

    /// <summary>
    /// The pair says which of the two plants of the patch this one is, counted from 0.
    /// </summary>
    private PlantField Share(PlantPatch patch, PlantKind kind, int number) =>
        new(patch, kind, WhirlixSurfaceType.Grass, null, land.Line, (number, 2));

    /// <summary>
    /// The stretch from 0 to 120 holds the patch from 40 to 80 with land on both sides of it. A
    /// kind that has no plot is missing from the dictionary, which is why tests ask with
    /// ContainsKey.
    /// </summary>
    private Dictionary<GrassKind, Vector3[]> Plant(float grass, params PlantField[] fields) => Garden(grass, fields)
        .Plant(0, 120).GroupBy(plot => plot.Kind).ToDictionary(plots => plots.Key, plots => plots.SelectMany(Places).ToArray());

    /// <summary>
    /// Land, surfaces and fields are shared by all parts, so the ground is painted for the same
    /// plants that grow on it.
    /// </summary>
    private CourseGrass Garden(float grass, params PlantField[] fields)
    {
        var plants = new CoursePlants(fields, new PlantKind(), grass);
        var surfaces = new CourseSurfaces(Level, new CoursePalette(), land, []);
        var colors = new GroundPicture(land, new GroundPainter(surfaces, new CoursePalette(), plants.Fields), []);
        return new CourseGrass(land, surfaces, colors, plants);
    }

    private static IEnumerable<Vector3> Places(GrassPlot plot)
    {
        var cut = new List<CutTuft>();
        // Positions are learnt by cutting all that stands. The radius of 1000 m around the middle
        // of the plot is far more than the 120 m that are planted, and the cell is new, so nothing
        // was cut before.
        new GrassCell(plot).Cut(plot.Bounds.Center, plot.Bounds.Center, 1000, cut);
        return cut.Select(tuft => tuft.Position);
    }
}
