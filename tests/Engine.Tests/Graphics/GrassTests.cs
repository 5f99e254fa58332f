/*
 * Checks how grass is chosen and drawn by shooting pictures in a Studio, and checks the arithmetic
 * of reach and cutting without one. PlantCells sows the tufts, AddMeadow puts the cells into the
 * active scene as one GrassRenderer, and the tests shoot it through a camera they add. Where the
 * processor and the compute shader must agree, Compare draws the same state both ways and demands
 * equal pixels. VisibleCount changes with the picture drawn, so it is read before the next one is
 * shot.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class GrassTests
{
    private static readonly Color32 Green = new(90, 180, 60);

    [Fact]
    public void A_meadow_covers_the_ground_near_and_far_with_ever_fewer_tufts() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(new Vector3(0, 3.5f, -6), new Vector3(22, 0, 0));
        var meadow = AddMeadow(studio, length: 80);
        var picture = studio.Shoot();
        // Must be read before the camera moves, because the second picture replaces VisibleCount.
        int near = meadow.VisibleCount, green = CountGreenBelowTheMiddle(picture);
        camera.Transform.Position += new Vector3(0, 0, -30);
        studio.Shoot();

        Assert.InRange(green / (Studio.Size * Studio.Size / 2f), 0.6f, 1);
        // From 30 m further back at most half as many tufts may be drawn, but not none.
        Assert.InRange(meadow.VisibleCount, 1, near / 2);
    });

    [Fact]
    public void The_graphics_card_chooses_the_same_grass_as_the_processor() => Studio.Run(studio =>
    {
        Assert.SkipUnless(studio.Renderer.Device.Capabilities.Compute, "This driver can't compute.");
        var camera = studio.Add<Camera>(new Vector3(0, 3.5f, -6), new Vector3(22, 0, 0));
        var cells = PlantCells(length: 80, new GrassKind { RegrowSeconds = 3 });
        var meadow = AddMeadow(studio, cells);
        Compare(studio, meadow);

        cells[15].Cut(new Vector3(-8, 0, 3), new Vector3(8, 0, 3), 3, []);
        cells[16].Cut(new Vector3(-8, 0, 3), new Vector3(8, 0, 3), 3, []);
        Compare(studio, meadow);

        // The camera goes from z = -6 to z = 14, into the meadow that begins at z = -8, so there
        // is now grass behind it as well.
        cells[15].GrowBack();
        camera.Transform.Position += new Vector3(3, 0, 20);
        Compare(studio, meadow);

        cells[16].Grow(1.3f, []);
        Compare(studio, meadow);

        // Whatever the renderer lets go of when it is switched off has to be there again for the
        // next picture.
        meadow.Enabled = false;
        meadow.Enabled = true;
        Compare(studio, meadow);
    });

    [Fact]
    public void Plants_with_a_model_and_the_shadows_of_grass_are_the_same_too() => Studio.Run(studio =>
    {
        Assert.SkipUnless(studio.Renderer.Device.Capabilities.Compute, "This driver can't compute.");
        studio.Add<Camera>(new Vector3(0, 3.5f, -6), new Vector3(22, 0, 0));
        studio.Add<Light>(default, new Vector3(40, 60, 0)).Shadows = LightShadows.Hard;
        var cells = PlantCells(length: 40);
        var meadow = AddMeadow(studio, cells);
        var blades = Compare(studio, meadow);

        studio.Scene.Pipeline.Grass = new GrassDetail { CastsShadows = true };
        var shaded = Compare(studio, meadow);
        // Shadows may only take light away, so the sum of green has to fall. This also shows that
        // the setting reached the picture at all.
        Assert.True(Light(shaded) < Light(blades));

        meadow.Model = new GrassModel(Shapes.Wall(), Shapes.Wall(), new Material(Material.StandardShader), 0.4f);
        var whole = Light(Compare(studio, meadow));
        // A radius of 100 m around this line covers the whole meadow, which spans 48 m by 40 m, so
        // every plant is cut. If the picture stayed the same, Compare would be matching two
        // pictures that ignore the cut.
        foreach (var cell in cells)
            cell.Cut(new Vector3(-40, 0, 3), new Vector3(40, 0, 3), 100, []);

        Assert.NotEqual(whole, Light(Compare(studio, meadow)));
    });

    [Fact]
    public void Where_the_driver_refuses_the_shader_the_processor_chooses() => Studio.Run(studio =>
    {
        using var folder = new TestFolder();
        // The real shaders are copied first, so that the one overwritten below is the only one
        // that fails to compile.
        foreach (var file in Directory.GetFiles(Studio.Shaders))
            folder.Write(Path.GetFileName(file), File.ReadAllText(file));

        folder.Write("grass-cull.glsl", "#include \"frame.glsl\"\nnonsense\n");
        studio.Scene.GrassRenderer = GrassRendererType.ComputeShader;
        studio.Add<Camera>(new Vector3(0, 3.5f, -6), new Vector3(22, 0, 0));
        var meadow = AddMeadow(studio, length: 80);

        new ForwardRenderer(studio.World, studio.Renderer.Device, folder).Draw();

        // A count above zero proves the processor's choice, since VisibleCount stays 0 when the
        // compute shader chooses, as Compare asserts.
        Assert.InRange(meadow.VisibleCount, 1000, int.MaxValue);
    });

    [Theory]
    [InlineData(GrassRendererType.Universal)]
    [InlineData(GrassRendererType.ComputeShader)]
    public void Drawing_allocates_nothing(GrassRendererType renderer) => Studio.Run(studio =>
    {
        studio.Scene.GrassRenderer = renderer;
        var camera = studio.Add<Camera>(new Vector3(0, 3.5f, -6), new Vector3(22, 0, 0));
        AddMeadow(studio, length: 120);
        // The first picture is shot outside the measurement, so what is set up only once doesn't
        // count as garbage.
        studio.Shoot();

        Assert.Equal(0, Garbage.Of(() =>
        {
            // The camera moves about as far as it would in one frame at 100 km/h, so the choice of
            // tufts can't simply be that of the last frame.
            camera.Transform.Position += new Vector3(0, 0, 0.46f);
            studio.Renderer.Draw();
        }));
    });

    [Fact]
    public void Nothing_pops_up_at_100_kilometres_an_hour()
    {
        // 100 km/h are 27.8 m/s, which makes 0.46 m in one of 60 frames a second.
        const float metresAFrame = 100 / 3.6f / 60;
        var cell = new GrassCell(new GrassPlot([], area: 64));
        var reach = new GrassReach(new GrassDetail(), largestCell: 768);
        for (var index = 0; index < 768; index++)
        {
            var tuft = reach.Of(index, reach.ScaleOf(cell));
            // A tuft begins to show at its own reach. One frame later the camera is 0.46 m nearer,
            // and by then it may have grown to 30 % of its size at most.
            Assert.InRange(GrassReach.Growth(tuft, tuft - metresAFrame), 0, 0.3f);
        }
    }

    [Fact]
    public void A_way_through_the_grass_is_cut_once_and_grows_back_on_request()
    {
        var tufts = Enumerable.Range(0, 10).Select(i => new GrassTuft(new Vector3(i, 0, 0), 0.3f, Green, Vector3.UnitY));
        var cell = new GrassCell(new GrassPlot([.. tufts], 1));
        var cut = new List<CutTuft>();

        cell.Cut(new Vector3(2.2f, 0, 0.5f), new Vector3(6.8f, 0, 0.5f), 0.9f, cut);
        // The ends reach out like a circle: the tufts at 2 and 7 are 0.54 m from the nearest end,
        // within 0.9 m, while those at 1 and 8 are 1.3 m away.
        Assert.Equal([2, 3, 4, 5, 6, 7], cut.Select(tuft => tuft.Position.X));

        cut.Clear();
        cell.Cut(new Vector3(6, 0, 0), new Vector3(8, 0, 0), 0.5f, cut);
        // The tufts at 6 and 7 are in reach too but already cut, so only the one at 8 is reported,
        // and the count goes from 6 to 7.
        Assert.Equal([8], cut.Select(tuft => tuft.Position.X));
        Assert.Equal(7, cell.CutCount);

        // The way passes 2 m above the roots, out of reach of 0.9 m. If height were ignored, the
        // tufts left at 0, 1 and 9 would fall.
        cell.Cut(new Vector3(0, 2, 0), new Vector3(9, 2, 0), 0.9f, cut);
        Assert.Equal(7, cell.CutCount);

        cell.GrowBack();
        Assert.Equal(0, cell.CutCount);
    }

    /// <summary>Draws the meadow in both ways.</summary>
    private static Picture Compare(Studio studio, GrassRenderer meadow)
    {
        studio.Scene.GrassRenderer = GrassRendererType.Universal;
        // The order within the tuple matters: Shoot runs first, so the count belongs to this
        // picture.
        var (expected, count) = (studio.Shoot(), meadow.VisibleCount);
        studio.Scene.GrassRenderer = GrassRendererType.ComputeShader;
        var picture = studio.Shoot();

        // Two empty pictures would be equal as well, so there has to be plenty of grass in them.
        Assert.True(count > 1000);
        // With the compute shader the processor doesn't learn the number of tufts. A 0 here also
        // shows that the renderer didn't fall back to the processor.
        Assert.Equal(0, meadow.VisibleCount);
        for (var i = 0; i < Studio.Size * Studio.Size; i++)
            Assert.Equal(expected[i % Studio.Size, i / Studio.Size], picture[i % Studio.Size, i / Studio.Size]);

        return picture;
    }

    /// <summary>
    /// The sum of the green channel over all pixels serves as a measure of brightness.
    /// </summary>
    private static int Light(Picture picture) =>
        Enumerable.Range(0, Studio.Size * Studio.Size).Sum(i => picture[i % Studio.Size, i / Studio.Size].G);

    private static GrassRenderer AddMeadow(Studio studio, int length) => AddMeadow(studio, PlantCells(length));

    private static GrassRenderer AddMeadow(Studio studio, GrassCell[] cells)
    {
        var meadow = new GrassRenderer(cells) { Material = new Material("grass") { Cull = CullMode.None } };
        new SceneObject("Meadow", studio.World.Scenes.Active).Add(meadow);
        return meadow;
    }

    private static GrassCell[] PlantCells(int length, GrassKind? kind = null)
    {
        // The fixed seed sows the same meadow in every run.
        var random = new Random(1);
        // Cells are 8 m wide and come row by row, six to a row. A length of 80 gives ten rows from
        // z = -8 to z = 72, and cells[0] covers x from -24 to -16.
        var cells = from row in Enumerable.Range(-1, length / 8)
                    from column in Enumerable.Range(-3, 6)
                    let tufts = Enumerable.Range(0, 768).Select(_ => new GrassTuft(
                        new Vector3(column + random.NextSingle(), 0, row + random.NextSingle()) * 8, 0.4f, Green, Vector3.UnitY))
                    select new GrassCell(new GrassPlot([.. tufts], 64, kind));
        return [.. cells];
    }

    private static int CountGreenBelowTheMiddle(Picture picture)
    {
        var count = 0;
        for (var i = 0; i < Studio.Size * Studio.Size / 2; i++)
        {
            var pixel = picture[i % Studio.Size, i / Studio.Size];
            // Green has to lead by more than 30, which the tufts' colour (90, 180, 60) still does
            // at half the light, with 90 against 45 and 30.
            count += pixel.G > pixel.R + 30 && pixel.G > pixel.B + 30 ? 1 : 0;
        }

        return count;
    }
}
