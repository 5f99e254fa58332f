/*
 * Checks what the painter and the atlas produce, by numbers instead of pictures: the painter's
 * version, the count, area and colours of its quads, and the bytes of atlas pages. Tests build
 * images, labels or particles on a Stage, call Draw to refresh the painter directly, and read its
 * Quads. Draw passes no time; where time matters, as for particles, stage.Frame has to run in
 * between. Sizes are given in units while quads are measured in pixels, so a side of 200 units
 * counts 100.
 */
using Engine.UI;
using SkiaSharp;

namespace Engine.Tests.UI;

public sealed class DrawingTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void What_stands_still_is_not_drawn_anew_and_nothing_makes_garbage()
    {
        var label = stage.New<Label>("Counter", stage.Root.Transform);
        label.Style = new TextStyle(new Font("Body-Latin.ttf"), 40) { Outline = 0.1f };
        for (var i = 0; i < 20; i++)
            stage.AddImage("Image", new Vector2(100 + (i * 30)), new Vector2(50));

        // A long run before measuring, so that glyphs, buffers and whatever else is made on first
        // use exist already and don't count as garbage later.
        Count(label, 2000);
        Draw();
        var version = stage.Ui.Painter.Version;
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Draw();

        var versionAtRest = stage.Ui.Painter.Version;
        Count(label, 1000);
        // Taken before the asserts, so that nothing they allocate is counted.
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;

        Assert.Equal(version, versionAtRest);
        // The label stood at 1999, so every text from 0 to 999 differs from the one before it and
        // costs exactly one new version.
        Assert.Equal(version + 1000, stage.Ui.Painter.Version);
        Assert.Equal(0, allocated);
    }

    [Fact]
    public void A_mask_cuts_what_reaches_over_it()
    {
        var mask = stage.AddImage("Mask", new Vector2(540, 960), new Vector2(200)).Object.Add<RectMask>();
        // Its centre lies on the mask's right edge, at 540 + 100 = 640. A line through the centre
        // halves a square at any angle, so the turn leaves the expected area simple.
        var turned = stage.AddImage("Turned", new Vector2(640, 960), new Vector2(100), mask.Transform);
        turned.Transform.LocalRotation = Rotations.FromEuler(0, 0, 30);
        stage.AddImage("Outside", new Vector2(900, 960), new Vector2(100), mask.Transform);

        Draw();

        // The mask's own picture and half of the turned square; two units make a pixel.
        Assert.Equal((100 * 100) + (50 * 50 / 2), Area(stage.Ui.Painter.Quads), 30f);
        // The image outside begins at x 850, beyond the mask's edge at 640. Cut away entirely, it
        // must not catch the pointer either.
        Assert.Null(stage.Ui.TopmostAt(stage.Ui.Space.ToPixels(new Vector2(900, 960))));
    }

    [Fact]
    public void What_only_waits_for_a_finger_is_not_drawn()
    {
        var area = stage.AddImage("Area", new Vector2(540, 960), new Vector2(200));
        area.Alpha = 0;

        Draw();

        Assert.Equal(0, stage.Ui.Painter.Quads.Count);
        // Invisible images still have to be found under the pointer, or areas that only catch
        // touches would stop working.
        Assert.Same(area, stage.Ui.TopmostAt(stage.Ui.Space.ToPixels(new Vector2(540, 960))));
    }

    [Theory]
    [InlineData(FillKind.FromLeft, 0.3f)]
    [InlineData(FillKind.FromTop, 0.9f)]
    [InlineData(FillKind.Radial, 0.25f)]
    [InlineData(FillKind.Radial, 0.5f)]
    [InlineData(FillKind.Radial, 0.75f)]
    public void A_filled_image_shows_its_share(FillKind kind, float amount)
    {
        var image = stage.AddImage("Image", new Vector2(540, 960), new Vector2(200));
        (image.Fill, image.FillAmount) = (kind, amount);

        Draw();

        Assert.Equal(100 * 100 * amount, Area(stage.Ui.Painter.Quads), 1f);
    }

    [Theory]
    [InlineData(0.5f, 51, 0)]
    [InlineData(1.2f, 102, 20)]
    public void A_tint_above_1_adds_light_and_covers_nothing_more(float tint, byte drawn, byte added)
    {
        // The part of the tint up to 1 scales the colour, the rest becomes a second colour. For
        // 1.2 that is 0.4 * 255 = 102 and 0.4 * 0.2 * 255 = 20; for 0.5 only 0.4 * 0.5 * 255 = 51
        // remains.
        var image = stage.AddImage("Image", new Vector2(540, 960), new Vector2(200));
        (image.Color, image.Tint) = (new Color(0.4f, 0.4f, 0.4f), new Color(tint, tint, tint));

        Draw();

        var corners = stage.Ui.Painter.Quads.Vertices.ToArray().Select(static vertex => vertex.Color).Distinct();
        Color32[] expected = [new(drawn, drawn, drawn), new(added, added, added, 0)];
        Assert.Equal(expected[..(added > 0 ? 2 : 1)], corners);
    }

    [Fact]
    public void Pictures_in_the_atlas_never_overlap()
    {
        // The fixed seed gives the same sizes on each run, so a failure can be repeated.
        var (atlas, random) = (new Atlas(), new Random(5));
        var regions = new List<AtlasRegion>();
        for (var i = 0; i < 1500; i++)
        {
            var (width, height) = (random.Next(1, 160), random.Next(1, 120));
            regions.Add(atlas.Add(width, height, static _ => { }));
        }

        Assert.False(atlas.IsFull);
        foreach (var page in regions.GroupBy(region => region.Page))
        {
            // One flag for each pixel of the page. A region's rows must be free before they are
            // marked, so any overlap is met by the later of the two regions.
            var taken = new bool[Atlas.PageSize * Atlas.PageSize];
            foreach (var pixels in page.Select(region => region.Pixels))
            {
                for (var y = (int)pixels.Y; y < pixels.Top; y++)
                {
                    var row = taken.AsSpan((y * Atlas.PageSize) + (int)pixels.X, (int)pixels.Width);
                    Assert.False(row.Contains(true));
                    row.Fill(true);
                }
            }
        }
    }

    [Fact]
    public void Nothing_of_what_an_atlas_held_before_lies_around_new_pictures()
    {
        var atlas = new Atlas();
        AddWhite(100);
        atlas.Clear();
        var page = AddWhite(30).Page;

        // White sets all four bytes of a pixel to 255, so a remnant of the larger first square
        // would raise the count above 3600.
        Assert.Equal(30 * 30 * 4, page.Pixels.Count((byte)255));

        AtlasRegion AddWhite(int size)
        {
            var region = atlas.Add(size, size, static canvas => canvas.Clear(SKColors.White));
            // Painted at once, so that the first square is really in the page before Clear is
            // called.
            atlas.PaintAll();
            return region;
        }
    }

    [Fact]
    public void Particles_come_for_a_while_and_may_be_there_from_the_start()
    {
        var rain = AddParticles(seconds: 0);
        // Ten a second, each living two seconds, make 20 at any time, and StartsFull has them
        // there before a single frame has passed.
        Assert.Equal(20, Particles(), 2f);
        rain.Object.Destroy();

        AddParticles(seconds: 1);
        stage.Frame();
        Assert.Equal(0, Particles());
        RunSeconds(1.5);
        // One second of emission gives 10, and after 1.5 seconds none has reached its age of 2.
        // The last are born at second 1 and gone by second 3, before the next check at about 3.1.
        Assert.Equal(10, Particles(), 2f);
        RunSeconds(1.6);
        Assert.Equal(0, Particles());
    }

    private UiParticles AddParticles(float seconds)
    {
        var particles = new SceneObject("Particles", stage.World.Scenes.Active, stage.Root.Transform).Add(new UiParticles
        {
            Sprites = [new PaintedSprite(static (_, _) => { }) { Size = new Vector2(8) }],
            Flight = new ParticleFlight { LifeSeconds = 2, Speed = 0, Gravity = 0 },
            StartsFull = seconds == 0,
            Rate = 10,
            Duration = seconds,
        });
        particles.Play();
        return particles;
    }

    private int Particles()
    {
        Draw();
        // Nothing else is drawn in this test, and each particle is one quad of four vertices.
        return stage.Ui.Painter.Quads.Count / 4;
    }

    private void RunSeconds(double seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
            stage.Frame();
    }

    private static float Area(QuadList quads)
    {
        var area = 0f;
        for (var i = 0; i < quads.Count; i += 4)
        {
            var quad = quads.Vertices.Slice(i, 4);
            // Half the cross product of the diagonals is the area. A square of 100 has (100, 100)
            // and (-100, 100), which gives 20000 / 2 = 10000. It also holds when two neighbouring
            // corners coincide and the quad is a triangle.
            var (a, b) = (quad[2].Position - quad[0].Position, quad[3].Position - quad[1].Position);
            area += MathF.Abs((a.X * b.Y) - (a.Y * b.X)) / 2;
        }

        return area;
    }

    private void Count(Label label, int frames)
    {
        // Formatting into the stack keeps the test's own work out of the measured garbage.
        Span<char> digits = stackalloc char[8];
        for (var i = 0; i < frames; i++)
        {
            i.TryFormat(digits, out var length);
            label.SetText(digits[..length]);
            Draw();
        }
    }

    private void Draw() => stage.Ui.Painter.Refresh();
}
