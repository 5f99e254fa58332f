using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;

namespace Kestrun.Whirlix.Fx;

/// <summary>Dust and splinters in the colours of the whirlix fly where it breaks apart.</summary>
public sealed class CrashBurst(ParticleSystem splinters, ParticleSystem dust) : Component
{
    private const int Splinters = 40;
    private const int Clouds = 14;

    private static readonly Material Solid = EffectMaterials.Solid();
    private static readonly Material Soft = EffectMaterials.SoftDots();

    private WhirlixController whirlix = null!;

    public static void AddTo(SceneObject whirlix)
    {
        var root = new SceneObject("Crash", whirlix.Transform);
        root.Add(new CrashBurst(AddSplinters(root), AddDust(root)));
    }

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled() => whirlix.RunEnded += Burst;

    protected override void OnDisabled() => whirlix.RunEnded -= Burst;

    private static ParticleSystem AddSplinters(SceneObject root) => new SceneObject("Splinters", root.Transform).Add(new ParticleSystem
    {
        Material = Solid,
        Mesh = ParticleMeshes.Leaf,
        Facing = ParticleFacing.Tumbling,
        Shape = new ParticleSphere(0.5f),
        IsEmitting = false,
        MaxParticles = Splinters,
        Lifetime = new FloatRange(0.6f, 1.1f),
        Speed = new FloatRange(4, 9),
        Gravity = 9,
        Drag = 1.2f,
        Size = new FloatRange(0.15f, 0.35f),
        SpinDegrees = new FloatRange(-700, 700),
        StartColors = new ColorGradient((0, Color.FromHex("FF2D46")), (0.5f, Color.FromHex("FFF6E2")), (1, Color.FromHex("FFD21F"))),
    });

    private static ParticleSystem AddDust(SceneObject root) => new SceneObject("Dust", root.Transform).Add(new ParticleSystem
    {
        Material = Soft,
        Shape = new ParticleSphere(0.5f),
        IsEmitting = false,
        MaxParticles = Clouds,
        Lifetime = new FloatRange(0.4f, 0.7f),
        Speed = new FloatRange(2, 5),
        Drag = 3,
        Size = new FloatRange(0.7f, 1.2f),
        SizeOverLife = Curve.Linear(0, 0.6f, 1, 1.8f),
        ColorOverLife = ColorGradient.FadeOut(Color.White with { A = 0.7f }, 0.1f),
    });

    private void Burst(RunResult run)
    {
        if (!whirlix.IsDisassembled)
            return;

        splinters.EmitAt(whirlix.Center, Splinters, Vector3.Zero);
        dust.EmitAt(whirlix.Center, Clouds, Vector3.Zero);
    }
}
