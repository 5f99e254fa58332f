/*
 * Draws a ParticleVeil, a cloud of particles around the camera, and measures which part of the
 * picture it turns red. One test moves the camera far away between pictures and expects the air to
 * stay full. The other compares a standing camera with a fast one and with one that jumps. The
 * camera must be moved before World.Frame and the picture taken after it, since the veil is
 * measured by how the camera moved.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Tests.Graphics;

namespace Engine.Tests.Effects;

public sealed class ParticleVeilTests
{
    [Fact]
    public void The_air_is_as_full_wherever_the_camera_is() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(Vector3.Zero);
        studio.World.Build("Veil", null, target => target.Add(new ParticleVeil
        {
            Material = EffectMaterials.Solid(),
            Count = 8000,
            Size = new Vector3(8),
            Offset = new Vector2(0, 4),
            Velocity = new Vector3(3, -2, 0),
            ParticleSize = 0.4f,
            Colors = ColorGradient.Fade(Color.FromHex("FF0000"), Color.FromHex("FF0000")),
        }));

        for (var i = 0; i < 5; i++)
        {
            // Each step is more than 100 units while the veil is 8 across, so particles left
            // behind at the old place would leave the picture empty.
            camera.Transform.Position = new Vector3(37.3f, -5, 113) * i;
            studio.World.Frame(0.7);
            Assert.InRange(RedPart(studio.Shoot()), 0.3f, 0.95f);
        }
    });

    [Fact]
    public void What_passes_a_fast_camera_is_a_line_but_a_jump_draws_none() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(Vector3.Zero);
        studio.World.Build("Veil", null, target => target.Add(new ParticleVeil
        {
            Material = EffectMaterials.Flat(),
            Facing = ParticleFacing.Stretched,
            Count = 300,
            Size = new Vector3(12),
            Offset = new Vector2(0, 6),
            ParticleSize = 0.1f,
            Colors = ColorGradient.Fade(Color.FromHex("FF0000"), Color.FromHex("FF0000")),
        }));

        var still = RedPartAfter(Vector3.Zero);
        Assert.True(RedPartAfter(new Vector3(1, 0, 0)) > 2 * still);
        // 1 unit in 0.02 s is 50 units per second and draws lines. 400 units in the same time
        // counts as a jump, and the picture must look much like the still one.
        Assert.InRange(RedPartAfter(new Vector3(400, 0, 0)), 0.6f * still, 1.5f * still);

        float RedPartAfter(Vector3 move)
        {
            for (var i = 0; i < 2; i++)
            {
                camera.Transform.Position += move;
                studio.World.Frame(0.02);
                studio.Shoot();
            }

            // Taken without another frame, so it still shows the state after the second move.
            return RedPart(studio.Shoot());
        }
    });

    private static float RedPart(Picture picture)
    {
        var count = 0;
        // One index runs over all pixels: the remainder is the column, the quotient the row.
        for (var i = 0; i < Studio.Size * Studio.Size; i++)
            count += picture[i % Studio.Size, i / Studio.Size] is { R: > 100, G: < 100 } ? 1 : 0;

        return count / (float)(Studio.Size * Studio.Size);
    }
}
