/*
 * Throws up short bursts of particles for a film. The constructor makes one system for each kind
 * and hangs it under the stage; the methods then emit from it at a given place. Bursts of the same
 * kind share a system, so several can be in the air at once. Nothing here stops or clears them:
 * each particle ends with its own lifetime.
 */
using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Game.UI;

namespace Game.Films;

/// <summary>What flies about in films. Each kind is one system for the whole film.</summary>
internal sealed class FilmEffects
{
    /// <summary>
    /// Public because FilmStage.Prepare loads the same model ahead of the films.
    /// </summary>
    public const string Coin = "props/Coin";

    private readonly ParticleSystem dust;
    private readonly ParticleSystem sparks;
    private readonly ParticleSystem coins;
    private readonly ParticleSystem paper;
    private readonly ParticleSystem flash;

    public FilmEffects(Transform stage, Color dustColor)
    {
        // Only the mesh is taken, since the coins get a material of their own below. A model
        // without a node LOD2 makes the constructor throw.
        var coin = stage.Object.World.Get<ContentStore>().Load<Model>(Coin).Find("LOD2")!.Mesh!;
        // FilmStage passes the colour of the planet's stripes, so the dust matches the ground.
        // Each puff grows from 0.5 to 1.3 times its size while it fades.
        dust = Add("Dust", new ParticleSystem
        {
            Material = EffectMaterials.SoftDots(),
            Shape = new ParticleCone(80, 0.5f),
            Lifetime = new FloatRange(0.3f, 0.7f),
            Speed = new FloatRange(0.8f, 2.6f),
            Drag = 3,
            Size = new FloatRange(0.25f, 0.7f),
            StartColor = dustColor with { A = 0.85f },
            SizeOverLife = Curve.Linear(0, 0.5f, 1, 1.3f),
            ColorOverLife = ColorGradient.FadeOut(Color.White, 0.2f),
        });
        sparks = Add("Sparks", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Facing = ParticleFacing.Stretched,
            Stretch = 0.05f,
            Shape = new ParticleCone(85, 0.3f),
            Lifetime = new FloatRange(0.25f, 0.55f),
            Speed = new FloatRange(4, 9),
            Drag = 4,
            Size = new FloatRange(0.07f, 0.15f),
            StartColors = ColorGradient.Fade(Color.FromHex("FFF6E2"), Color.FromHex("FFB90F")),
            ColorOverLife = ColorGradient.FadeOut(Color.White),
        });
        // Has gravity but no drag, unlike the paper, which is slowed and sinks gently. Coins
        // vanish by shrinking, as their colour doesn't fade.
        coins = Add("Coins", new ParticleSystem
        {
            Material = EffectMaterials.Flat().SetKeyword("PAINTED"),
            Mesh = coin,
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleCone(38, 0.4f),
            Lifetime = new FloatRange(1, 1.5f),
            Speed = new FloatRange(5, 10),
            Gravity = 14,
            Size = new FloatRange(0.4f, 0.62f),
            SpinDegrees = new FloatRange(-700, 700),
            SizeOverLife = Curve.FadeOut(0.85f),
        });
        // The colours are spread evenly from 0 to 1 along the gradient: five of them would lie at
        // 0, 0.25, 0.5, 0.75 and 1.
        paper = Add("Paper", new ParticleSystem
        {
            Material = EffectMaterials.Flat(),
            Facing = ParticleFacing.Tumbling,
            Shape = new ParticleCone(50, 0.5f),
            Lifetime = new FloatRange(1.6f, 2.6f),
            Speed = new FloatRange(4, 10),
            Gravity = 3,
            Drag = 1.8f,
            Size = new FloatRange(0.12f, 0.22f),
            SpinDegrees = new FloatRange(-500, 500),
            StartColors = new ColorGradient([.. Confetti.Colors.Select(static (color, i) => (i / (Confetti.Colors.Count - 1f), color))]),
            SizeOverLife = Curve.FadeOut(0.8f),
        });
        // Stays where it is, having no speed, and swells from 4 × 0.4 = 1.6 to 4 × 1.2 = 4.8
        // within 0.3 seconds.
        flash = Add("Flash", new ParticleSystem
        {
            Material = EffectMaterials.Glow(),
            Speed = 0,
            Lifetime = 0.3f,
            Size = 4,
            SizeOverLife = Curve.Linear(0, 0.4f, 1, 1.2f),
            ColorOverLife = ColorGradient.FadeOut(Color.FromHex("FFF0B8"), 0.15f),
        });

        ParticleSystem Add(string name, ParticleSystem system)
        {
            // Intermission holds the game's clock during a film, and particles on scaled time
            // would hang still.
            system.UsesUnscaledTime = true;
            // Turns the system's Z axis upwards, to world Y on an unturned stage.
            stage.AddBurst(name, system).Transform.LocalRotation = Rotations.FromEuler(-90, 0, 0);
            return system;
        }
    }

    public void Dust(Vector3 place, int count = 10) => dust.EmitAt(place, count, Vector3.Zero);

    public void Sparks(Vector3 place, int count = 20) => sparks.EmitAt(place, count, Vector3.Zero);

    public void Coins(Vector3 place, int count = 20) => coins.EmitAt(place, count, Vector3.Zero);

    public void Paper(Vector3 place, int count = 50) => paper.EmitAt(place, count, Vector3.Zero);

    public void Flash(Vector3 place) => flash.EmitAt(place, 1, Vector3.Zero);
}
