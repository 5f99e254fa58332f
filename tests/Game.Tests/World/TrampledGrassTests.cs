/*
 * Moves tramplers through a world and reads back the shader globals that bend the grass. Each test
 * adds tramplers to the scene made in the constructor, advances frames of a sixtieth of a second,
 * and inspects the globals or the tilts computed from them. TiltsAlongTheWay repeats the shader's
 * formula on the CPU, so it has to change together with bending.glsl.
 */
using System.Numerics;
using Engine.Graphics;
using Game.World.Grass;
using TheOrvanel;

namespace Game.Tests.World;

public sealed class TrampledGrassTests : IDisposable
{
    private readonly GameWorld world = new();

    /// <summary>
    /// Add puts its objects into the active scene, so there must be one first.
    /// </summary>
    public TrampledGrassTests() => world.Scenes.Create("Meadow");

    private ShaderValues Globals => RenderScene.Of(world).Globals;

    public void Dispose() => world.Dispose();

    [Fact]
    public void Ten_tramplers_bend_grass_and_further_ones_wait()
    {
        for (var i = 0; i < 12; i++)
            Add(new Vector3(i * 5, 0, 0));

        Run(0.5f);
        Assert.Equal(10, Globals.GetFloat("_TrampleLength"));
        // Ten tramplers stand at x 0 to 45; a radius of 2 around them gives -2 to 47. The two at
        // 50 and 55 would have stretched it to 57.
        Assert.Equal(new Vector4(-2, -2, 47, 2), Globals.GetVector("_TrampleArea"));
    }

    [Theory]
    [InlineData("stops", 0)]
    [InlineData("leaves", 0)]
    [InlineData("is put elsewhere", 0)]
    [InlineData("leaves", 9)]
    public void Nothing_snaps_when_something_fast(string ends, int others)
    {
        var trampler = Add(Vector3.Zero);
        // Nine others and the first one make up the limit of ten. From x 50 on they are too far
        // away to tilt the blades measured at x 1.
        var around = Enumerable.Range(0, others).Select(i => Add(new Vector3(50 + (i * 5), 0, 0))).ToList();
        var before = TiltsAlongTheWay();
        for (var frame = 0; frame < 180; frame++)
        {
            if (frame < 60)
                trampler.Transform.Position += new Vector3(0, 0, 0.46f);
            else if (frame == 60 && ends == "leaves")
                trampler.Enabled = false;
            else if (frame == 60 && ends == "is put elsewhere")
                trampler.Transform.Position = new Vector3(300, 0, 0);

            foreach (var other in around)
                other.Transform.Position += new Vector3(0, 0, 0.46f);

            world.Frame(1 / 60.0);
            var now = TiltsAlongTheWay();
            // Even right before something that comes at 100 km/h.
            for (var i = 0; i < now.Length; i++)
                Assert.InRange(MathF.Abs(now[i] - before[i]), 0, frame < 60 ? 0.6f : 0.15f);

            before = now;
        }

        // Two seconds after the end, only a trampler that still stands there holds blades down.
        Assert.Equal(ends == "stops" ? 0.95f : 0, before.Max(), 0.01f);
    }

    [Fact]
    public void Blades_rise_within_half_a_second_and_swing_once_past_their_place()
    {
        Assert.Equal(1, GrassRise.Bent(0));
        Assert.InRange(GrassRise.Bent(0.2f), 0.3f, 0.8f);
        // Below zero means that they lean past upright before they settle.
        Assert.InRange(GrassRise.Bent(0.5f), -0.2f, -0.05f);
        Assert.Equal(0, GrassRise.Bent(GrassRise.Seconds));
    }

    [Fact]
    public void Trampling_allocates_nothing()
    {
        var trampler = Add(Vector3.Zero);
        // Lets whatever is allocated at the start happen before anything is measured.
        Run(2);

        Assert.Equal(0, Garbage.Of(() =>
        {
            trampler.Transform.Position += new Vector3(0, 0, 0.46f);
            world.Frame(1 / 60.0);
        }));
    }

    /// <summary>How far blades lean that stand a metre beside the way, as bending.glsl computes it.</summary>
    private float[] TiltsAlongTheWay()
    {
        var tilts = new float[40];
        for (var i = 0; i < Globals.GetFloat("_TrampleLength"); i++)
        {
            var (head, tail, shape) =
                (Globals.GetVectors("_TramplePos")[i], Globals.GetVectors("_TrampleTail")[i], Globals.GetVectors("_TrampleParams")[i]);
            for (var z = 0; z < tilts.Length; z++)
            {
                // 0 at the head, 1 at the tail: with the head at z 10 and the tail at 4, z 7 gives
                // -3 / -6 = 0.5. The cap of -0.01 keeps a trampler that stands still from dividing
                // by zero.
                var passed = Math.Clamp((z - head.Z) / MathF.Min(tail.Z - head.Z, -0.01f), 0, 1);
                // Distance to the nearest point of the trail, in radii. With a head at x 0 and a
                // radius of 2, a blade right beside it gets 0.5 and a force of 0.75.
                var away = new Vector2(1 - head.X, z - float.Lerp(head.Z, tail.Z, passed)).Length() / head.W;
                var force = MathF.Max(0, 1 - (away * away));
                var tilt = float.Lerp(shape.Y, tail.W, passed) * (1 - MathF.Exp(-shape.X * force * force));
                // Where trails overlap the strongest lean wins, and it keeps its sign.
                tilts[z] = MathF.Abs(tilt) > MathF.Abs(tilts[z]) ? tilt : tilts[z];
            }
        }

        return tilts;
    }

    private GrassTrampler Add(Vector3 position)
    {
        var trampler = new SceneObject("Trampler", world.Scenes.Active);
        trampler.Transform.Position = position;
        return trampler.Add(new GrassTrampler { Settings = new GrassTramplerSettings { TramplerRadius = 2 } });
    }

    private void Run(float seconds)
    {
        for (var time = 0f; time < seconds; time += 1 / 60f)
            world.Frame(1 / 60.0);
    }
}
