/*
 * Draws trails and particles into a small picture and judges them by the colour of a few pixels.
 * Studio.Run hands each test a studio; the test adds camera and effects, moves time on with
 * World.Frame, and Shoot then renders the scene and returns its pixels. Time has to pass before
 * the picture where an effect depends on movement. IsRed and IsGreen have wide limits, so that
 * light and tone may shift a colour without failing a test.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Tests.Graphics;

namespace Engine.Tests.Effects;

public sealed class EffectPictureTests
{
    private static readonly Color Red = Color.FromHex("FF0000");

    [Fact]
    public void Ground_has_the_colour_of_its_picture_and_a_mark_on_it_stays_visible() => Studio.Run(studio =>
    {
        studio.Add<Camera>(new Vector3(0, 10, 0), new Vector3(90, 0, 0));
        studio.Add<Light>(Vector3.Zero, new Vector3(90, 0, 0));
        var ground = new Material("ground") { Queue = RenderQueue.Geometry + 100 };
        // The pixel has alpha 0 and the ground must be green all the same, so the alpha of a base
        // map may not make it vanish.
        ground.Set("_BaseMap", Texture2D.FromPixels(1, 1, [0x57, 0xB8, 0x36, 0])).Set("_Strokes", Texture2D.White);
        studio.AddMesh(Shapes.Floor(32), ground, Vector3.Zero);
        Assert.True(IsGreen(studio.Shoot().Middle));

        var mark = studio.Add<TrailRenderer>(new Vector3(-3, 0, 0));
        (mark.Facing, mark.Width, mark.ColorOverLife) = (TrailFacing.Up, 2, new ColorGradient((0, Red)));
        // The trail needs a frame at either end: the first sets a point at x = -3, the second one
        // at x = 3, and the strip between them crosses the middle of the picture.
        studio.World.Frame(0.1);
        mark.Transform.Position = new Vector3(3, 0, 0);
        studio.World.Frame(0.1);

        var picture = studio.Shoot();
        Assert.True(IsRed(picture.Middle));
        // This pixel is 18 rows off the middle, beside the strip, where the ground must still
        // show.
        Assert.True(IsGreen(picture[32, 50]));
    });

    [Theory]
    [InlineData(ParticleFacing.Camera)]
    [InlineData(ParticleFacing.Stretched)]
    public void Flat_particles_show_their_face_to_every_camera(ParticleFacing facing) => Studio.Run(studio =>
    {
        var system = studio.Add<ParticleSystem>(Vector3.Zero);
        (system.Facing, system.Size, system.Speed, system.StartColor, system.RateOverTime) = (facing, 2, 0.01f, Red, 0);
        // With a rate of 0 this is the sole particle, so the middle pixel tells about it alone.
        system.Emit(1);
        studio.World.Frame(0.01);

        foreach (var (position, turn) in new[] { (new Vector3(0, 0, -5), 0f), (new Vector3(-5, 0, 0), 90f) })
        {
            var camera = studio.Add<Camera>(position, new Vector3(0, turn, 0));
            Assert.True(IsRed(studio.Shoot().Middle), $"from {position}");
            // Removed at once, or the next turn would find two cameras in the scene.
            camera.Object.DestroyNow();
        }
    });

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void What_flies_along_is_a_line_only_for_an_eye_that_stands_still(bool isSeenFromObject, bool isLine) => Studio.Run(studio =>
    {
        studio.Add<Camera>(new Vector3(0, 0, -5));
        var system = studio.Add<ParticleSystem>(new Vector3(-1, 0, 0));
        (system.Facing, system.Stretch, system.IsSeenFromObject) = (ParticleFacing.Stretched, 0.3f, isSeenFromObject);
        (system.InheritedVelocity, system.Size, system.Speed, system.StartColor, system.RateOverTime) = (1, 0.8f, 0.01f, Red, 0);
        // This frame fixes the starting place. The move of 1 unit in the next 0.1 s then gives the
        // system a speed of 10 units per second, which the particle inherits in full.
        studio.World.Frame(0.1);
        system.Transform.Position = Vector3.Zero;
        studio.World.Frame(0.1);
        system.EmitAt(Vector3.Zero);

        var picture = studio.Shoot();
        Assert.True(IsRed(picture.Middle));
        // Six pixels right of the middle, red shows only if the particle is drawn out along its
        // flight. Seen from the moving object it has hardly any speed left, so it stays short.
        Assert.Equal(isLine, IsRed(picture[38, 32]));
    });

    [Fact]
    public void A_thousand_particles_are_one_draw() => Studio.Run(studio =>
    {
        studio.Add<Camera>(new Vector3(0, 0, -5));
        studio.Shoot();
        // The empty scene is the measure, so whatever it draws for itself cancels out.
        var before = studio.Renderer.Figures.DrawCalls;

        var system = studio.Add<ParticleSystem>(Vector3.Zero);
        (system.Material, system.Mesh, system.Facing) = (EffectMaterials.Solid(), ParticleMeshes.Leaf, ParticleFacing.Tumbling);
        system.Emit(1000);
        studio.Shoot();

        Assert.Equal(before + 1, studio.Renderer.Figures.DrawCalls);
    });

    /// <summary>
    /// Blue isn't looked at, so a purple pixel would pass as well.
    /// </summary>
    private static bool IsRed(Color32 color) => color.R > 150 && color.G < 120;

    private static bool IsGreen(Color32 color) => color.G > 120 && color.R < 130 && color.B < 100;
}
