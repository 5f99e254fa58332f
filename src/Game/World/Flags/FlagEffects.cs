using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.UI;

namespace Game.World;

/// <summary>What flies when a run has been marked, when a record falls, and at the finish.</summary>
internal static class FlagEffects
{
    private static readonly Curve VanishesAtEnd = new(new CurveKey(0, 0.4f), new CurveKey(0.1f, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0));
    private static readonly Quaternion Upwards = Rotations.FromEuler(-90, 0, 0);
    private static readonly Material Solid = EffectMaterials.Solid();
    private static readonly Material Painted = EffectMaterials.Solid().SetKeyword("PAINTED");
    private static readonly Material Flat = EffectMaterials.Flat();
    private static readonly Material Paper = new("particle", "Paper") { Cull = CullMode.None };

    /// <summary>Each of them pure, none in between.</summary>
    private static readonly ColorGradient PaperColors = new(
        [.. Confetti.Colors.SelectMany(static (color, i) =>
            new[] { (i / (float)Confetti.Colors.Count, color), ((i + 0.99f) / Confetti.Colors.Count, color) })]);

    private static readonly ColorGradient[] Fireworks =
    [
        ColorGradient.Fade(Color.FromHex("FFD21F"), Color.White),
        ColorGradient.Fade(Color.FromHex("FF2D46"), Color.FromHex("FF9AB0")),
        ColorGradient.Fade(Color.FromHex("2FE0FF"), Color.White),
    ];

    /// <summary>A fountain that runs for a while each time it is played.</summary>
    public static ParticleSystem AddCoins(Transform parent) => Add("Coins", parent, Painted, new ParticleSystem
    {
        Mesh = parent.Object.World.Get<ContentStore>().Load<Model>("props/Coin").Find("LOD1")!.Mesh!,
        PlaysOnActivation = false,
        Shape = new ParticleCone(22, 0.3f),
        Speed = new FloatRange(5.5f, 8),
        Lifetime = new FloatRange(1, 1.4f),
        Gravity = 11,
        Size = new FloatRange(0.6f, 0.8f),
    });

    public static ParticleSystem AddStars(Transform parent) => Add("Stars", parent, Solid, new ParticleSystem
    {
        Mesh = ParticleMeshes.Star,
        IsEmitting = false,
        Shape = new ParticleSphere(0.6f),
        Speed = new FloatRange(3, 7),
        Lifetime = new FloatRange(0.7f, 1.2f),
        Gravity = 5,
        Drag = 1.2f,
        Size = new FloatRange(0.25f, 0.5f),
        StartColors = ColorGradient.Fade(Color.FromHex("FFB41F"), Color.FromHex("FFE98A")),
    });

    /// <summary>Shot once from a place on the ground.</summary>
    /// <param name="leanDegrees">To the left; negative to the right.</param>
    public static ParticleSystem AddConfetti(Transform parent, Vector3 place, float leanDegrees)
    {
        var confetti = Add("Confetti", parent, Paper, new ParticleSystem
        {
            PlaysOnActivation = false,
            Duration = 0.5f,
            RateOverTime = 60,
            Bursts = [new ParticleBurst(0, 60)],
            Shape = new ParticleCone(24, 0.2f),
            Speed = new FloatRange(7, 15),
            Lifetime = new FloatRange(1.8f, 3),
            Gravity = 5,
            Drag = 1.3f,
            Size = new FloatRange(0.1f, 0.19f),
            // The view of a won run is a narrow one, in which paper near the camera would be as large as the whirlix.
            LargestView = 0.02f,
            StartColors = PaperColors,
        });
        confetti.Transform.SetLocalPose(place, Rotations.FromEuler(0, 0, leanDegrees) * Upwards);
        return confetti;
    }

    /// <summary>One for each colour, to be shot at places in the sky.</summary>
    public static ParticleSystem[] AddFireworks(Transform parent) => [.. Fireworks.Select(colors => Add("Firework", parent, Flat, new ParticleSystem
    {
        Mesh = ParticleMeshes.Star,
        IsEmitting = false,
        Shape = new ParticleSphere(0.3f),
        Speed = new FloatRange(9, 16),
        Lifetime = new FloatRange(1.1f, 1.7f),
        Gravity = 3,
        Drag = 1.6f,
        Size = new FloatRange(0.6f, 1.1f),
        StartColors = colors,
    }))];

    private static ParticleSystem Add(string name, Transform parent, Material material, ParticleSystem system)
    {
        system.Material = material;
        system.Facing = ParticleFacing.Tumbling;
        system.IsLooping = false;
        system.SizeOverLife = VanishesAtEnd;
        system.SpinDegrees = new FloatRange(-500, 500);
        system = new SceneObject(name, parent).Add(system);
        system.Transform.LocalRotation = Upwards;
        return system;
    }
}
