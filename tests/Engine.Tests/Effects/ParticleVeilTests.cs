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
            Count = 400,
            Size = new Vector3(8),
            Offset = new Vector2(0, 4),
            Velocity = new Vector3(3, -2, 0),
            ParticleSize = 0.4f,
            Colors = ColorGradient.Fade(Color.FromHex("FF0000"), Color.FromHex("FF0000")),
        }));

        for (var i = 0; i < 5; i++)
        {
            camera.Transform.Position = new Vector3(37.3f, -5, 113) * i;
            studio.World.Frame(0.7);
            Assert.InRange(RedPart(studio.Shoot()), 0.3f, 0.95f);
        }
    });

    private static float RedPart(Picture picture)
    {
        var count = 0;
        for (var i = 0; i < Studio.Size * Studio.Size; i++)
            count += picture[i % Studio.Size, i / Studio.Size] is { R: > 100, G: < 100 } ? 1 : 0;

        return count / (float)(Studio.Size * Studio.Size);
    }
}
