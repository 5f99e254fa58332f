using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.World.Ground;
using TheOrvanel;

namespace Game.World.Grass;

/// <summary>
/// Lets fly what is cut, from where it stood: bits of the stalks, and ears and petals in their own colours. Over mown ground nothing
/// comes from here.
/// </summary>
internal sealed class GrassCutParticleEmitter : Component
{
    /// <summary>Of the mower's speed.</summary>
    private const float Inherited = 0.7f;

    private GrassCutterSettings settings = null!;
    private GrassManager manager = null!;
    private ParticleSystem blades = null!;
    private ParticleSystem heads = null!;
    private Random random = null!;

    protected override void OnCreated()
    {
        settings = World.Settings<GrassInteractionSettings>().Cutter;
        (manager, random) = (Object.Require<GrassManager>(), World.NewRandom());
        blades = Add("Cut Blades", ParticleMeshes.Leaf, new FloatRange(0.12f, 0.24f));
        heads = Add("Cut Heads", ParticleMeshes.Leaf, new FloatRange(0.1f, 0.16f));
    }

    protected override void OnEnabled() => manager.GrassCut += Throw;

    protected override void OnDisabled() => manager.GrassCut -= Throw;

    private void Throw(IReadOnlyList<CutTuft> tufts, Vector3 way)
    {
        var velocity = (way * (Inherited / MathF.Max(World.Clock.Delta, 0.001f))) + new Vector3(0, 1.5f, 0);
        // A plain loop: an enumerator behind an interface would be garbage.
        for (var i = 0; i < tufts.Count; i++)
        {
            var (place, ground, kind, share) = tufts[i];
            if (CountOf(settings.ParticlesPerTuft * share) is > 0 and var bits)
            {
                blades.StartColor = GroundColors.OfClippings(ground);
                blades.EmitAt(place, bits, velocity);
            }

            if (kind.Head != GrassHead.None && CountOf(settings.HeadParticlesPerTuft * share) is > 0 and var petals)
            {
                heads.StartColor = random.Next(2) == 0 ? kind.HeadColor : kind.OtherHeadColor;
                heads.EmitAt(place, petals, velocity);
            }
        }
    }

    /// <summary>What is left over of a whole number is the chance of one more.</summary>
    private int CountOf(float usual) => (int)usual + (random.NextSingle() < usual % 1 ? 1 : 0);

    private ParticleSystem Add(string name, Mesh mesh, FloatRange size) => Transform.AddBurst(name, new ParticleSystem
    {
        Material = EffectMaterials.Solid(),
        Mesh = mesh,
        Facing = ParticleFacing.Tumbling,
        MaxParticles = 100,
        Shape = new ParticleSphere(0.35f),
        Speed = new FloatRange(1.5f, 4.5f),
        Lifetime = new FloatRange(0.6f, 1.1f),
        Gravity = 7,
        Drag = 1.4f,
        Size = size,
        LargestView = ParticleSystem.SmallView,
        SizeOverLife = Curve.FadeOut(),
        SpinDegrees = new FloatRange(-700, 700),
    });
}
