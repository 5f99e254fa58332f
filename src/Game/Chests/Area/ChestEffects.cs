/*
 * Builds the chest's particle systems once under the stage and fires them on demand. Glint and
 * Burst emit fixed numbers of particles at places given in the space of the stage. Burst also
 * switches on two lasting glimmers, which go on until Clear ends them and removes what still
 * flies.
 */
using Engine.Content;
using Engine.Effects;
using Engine.Motion;

namespace SpinnerChest.Idle;

/// <summary>What flies off the chest: a glint while it rattles; light, sparks and coins when it opens.</summary>
internal sealed class ChestEffects
{
    /// <summary>
    /// From invisible to full at 40 percent of a life and back, so the lasting glimmers neither pop
    /// up nor vanish suddenly.
    /// </summary>
    private static readonly ColorGradient Swelling = new((0, Color.White with { A = 0 }), (0.4f, Color.White), (1, Color.White with { A = 0 }));
    private static readonly Vector3 Mouth = new(0, 0.75f, 0);
    /// <summary>
    /// Turns the Z axis of a system to point up, so a positive speed rises and a negative one
    /// falls.
    /// </summary>
    private static readonly Quaternion Upwards = Rotations.FromEuler(-90, 0, 0);

    private readonly ParticleSystem glints;
    private readonly ParticleSystem flash;
    private readonly ParticleSystem sparks;
    private readonly ParticleSystem coins;
    private readonly ParticleSystem rain;
    private readonly ParticleSystem shine;
    private readonly ParticleSystem sparkles;

    public ChestEffects(Transform stage)
    {
        // Coins and rain share this mesh. A coin model without a part named LOD2 fails here, when
        // the effects are built.
        var coin = stage.Object.World.Get<ContentStore>().Load<Model>(ChestStage.Coin).Find("LOD2")!.Mesh!;
        var (glow, painted) = (EffectMaterials.Glow(), EffectMaterials.Flat().SetKeyword("PAINTED"));
        glints = stage.AddBurst("Glints", new ParticleSystem
        {
            Material = glow,
            Shape = new ParticleBox(new Vector3(1.1f, 0.7f, 0.05f)),
            Lifetime = new FloatRange(0.35f, 0.7f),
            Speed = new FloatRange(0.3f, 0.9f),
            Size = new FloatRange(0.06f, 0.16f),
            StartColor = Color.FromHex("FFE98A"),
            SizeOverLife = Curve.FadeOut(0.2f),
        });
        // A single particle that stays in place and swells from 0.5 to 1.2 times its size: one of
        // 3.2 begins at 1.6 and ends at 3.84.
        flash = stage.AddBurst("Flash", new ParticleSystem
        {
            Material = glow,
            Speed = 0,
            Lifetime = 0.32f,
            Size = new FloatRange(3.2f, 3.6f),
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.2f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFF0B8"), 0.15f),
        });
        sparks = stage.AddBurst("Sparks", new ParticleSystem
        {
            Material = glow,
            Facing = ParticleFacing.Stretched,
            Stretch = 0.06f,
            Shape = new ParticleCone(75, 0.4f),
            Lifetime = new FloatRange(0.25f, 0.6f),
            Speed = new FloatRange(4, 10),
            Drag = 4,
            Size = new FloatRange(0.05f, 0.11f),
            StartColors = ColorGradient.Fade(Color.FromHex("FFF6E2"), Color.FromHex("FFB90F")),
            ColorOverLife = ColorGradient.FadeOut(Color.White),
        });
        // Speed, gravity and lifetime belong together. With Gravity as an acceleration, a coin
        // thrown straight up at 6 turns after 6 / 13, about 0.46 seconds, so even one that lives
        // only 0.6 seconds is seen to fall.
        coins = stage.AddBurst("Coins", new ParticleSystem
        {
            Material = painted,
            Mesh = coin,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleCone(34, 0.35f),
            Lifetime = new FloatRange(0.6f, 0.8f),
            Speed = new FloatRange(3.2f, 6),
            Gravity = 13,
            Size = new FloatRange(0.3f, 0.46f),
            SpinDegrees = new FloatRange(-700, 700),
            SizeOverLife = Curve.FadeOut(0.85f),
        });
        // The speed is negative because the system is turned upwards: these coins start above the
        // chest and come down.
        rain = stage.AddBurst("Rain", new ParticleSystem
        {
            Material = painted,
            Mesh = coin,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleBox(new Vector3(2.4f, 0.8f, 1.6f)),
            Lifetime = new FloatRange(0.5f, 0.66f),
            Speed = new FloatRange(-3.5f, -2),
            Gravity = 11,
            Size = new FloatRange(0.26f, 0.4f),
            SpinDegrees = new FloatRange(-500, 500),
            SizeOverLife = Curve.FadeOut(0.85f),
        });
        // 5 a second, living at most 1.4 seconds, leave about 7 alive at once. They are large and
        // overlap, hence the low alpha.
        shine = stage.AddBurst("Shine", new ParticleSystem
        {
            Material = glow,
            RateOverTime = 5,
            Shape = new ParticleBox(new Vector3(0.5f, 0.2f, 0.1f)),
            Lifetime = new FloatRange(0.9f, 1.4f),
            Speed = new FloatRange(0.05f, 0.2f),
            Size = new FloatRange(1, 1.5f),
            StartColor = Color.FromHex("FFB52E") with { A = 0.11f },
            ColorOverLife = Swelling,
        });
        sparkles = stage.AddBurst("Sparkles", new ParticleSystem
        {
            Material = glow,
            RateOverTime = 7,
            Shape = new ParticleBox(new Vector3(1, 0.5f, 0.1f)),
            Lifetime = new FloatRange(0.6f, 1.1f),
            Speed = new FloatRange(0.2f, 0.5f),
            Size = new FloatRange(0.05f, 0.12f),
            StartColor = Color.FromHex("FFF3C0"),
            ColorOverLife = Swelling,
        });
        // The flash is left out: without speed it has no direction to turn.
        foreach (var system in (ReadOnlySpan<ParticleSystem>)[glints, sparks, coins, rain, shine, sparkles])
            system.Transform.LocalRotation = Upwards;

        // They glimmer over the coins, before the lid.
        shine.Transform.LocalPosition = sparkles.Transform.LocalPosition = Mouth;
    }

    public void Glint() => Emit(glints, 9, new Vector3(0, 0.56f, 0));

    public void Burst()
    {
        Emit(flash, 1, Mouth);
        Emit(sparks, 40, Mouth);
        Emit(coins, 26, Mouth);
        Emit(rain, 14, new Vector3(0, 3.6f, 0));
        // Unlike the bursts above, these keep emitting until Clear.
        shine.IsEmitting = sparkles.IsEmitting = true;
    }

    /// <summary>
    /// Emission has to be switched off as well, or the glimmers would fill up again after they were
    /// cleared.
    /// </summary>
    public void Clear()
    {
        shine.IsEmitting = sparkles.IsEmitting = false;
        foreach (var system in (ReadOnlySpan<ParticleSystem>)[glints, flash, sparks, coins, rain, shine, sparkles])
            system.Clear();
    }

    /// <summary>
    /// The place is converted by the parent, since the system itself is turned: through its own
    /// transform the mouth, 0.75 up, would land 0.75 along Z instead. So a system needs a parent.
    /// </summary>
    private static void Emit(ParticleSystem system, int count, Vector3 place) =>
        system.EmitAt(system.Transform.Parent!.TransformPoint(place), count, Vector3.Zero);
}
