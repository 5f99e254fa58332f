/*
 * Plays a film in which a whirlix circles a snowman until the snowman spins itself giddy, falls
 * over and leaves a diamond behind. Direct sets up the actors and enters their moves, sounds and
 * bursts into stage.Script, each at a time in seconds. The tweens come from Actor and change
 * values such as Place, Lean and Turn, from which Actor works out the pose in its LateUpdate. Cues
 * that belong together are tied only by their numbers, so whoever moves one has to move its
 * partners.
 */
using Engine.Motion;
using QL.Sound;

namespace Game.Films;

/// <summary>A snowman can't take its eyes off the whirlix. That makes one giddy.</summary>
internal sealed class Admirer : Film
{
    private const float Rounds = 7;
    private const float CirclingSeconds = 3;

    private static readonly Vector3 Middle = new(0, 0, 0.5f);

    public override FilmColors Colors => FilmColors.Snow;

    public override IReadOnlyList<string> Models { get; } = ["props/Snowman", "props/Diamond", "plants/Fir_Snow_A", "plants/Fir_Snow_B"];

    public override void Direct(FilmStage stage)
    {
        stage.AddProp("plants/Fir_Snow_A", new Vector3(-2.9f, 0, 5), 0.8f, shadowWidth: 3);
        stage.AddProp("plants/Fir_Snow_B", new Vector3(3.4f, 0, 5.8f), shadowWidth: 3);
        stage.AddProp("plants/Fir_Snow_A", new Vector3(6.5f, 0, 4), 0.9f, shadowWidth: 3);
        var whirlix = stage.AddWhirlix(new Vector3(0, 0, -1.1f), 0.85f);
        var snowman = stage.AddProp("props/Snowman", Middle, 1.1f, shadowWidth: 1.8f);
        // Waits inside the snowman at size 0, which also takes its shadow away, until it grows at
        // 7.4 while the snowman shrinks to nothing.
        var diamond = stage.AddProp("props/Diamond", Middle, 0, shadowWidth: 0.7f);
        var script = stage.Script;

        stage.View = new FilmView(new Vector3(0, 2, 0), 15);
        script.At(0.6f, stage.ViewTo(new FilmView(new Vector3(0, 2.4f, 0), 20.5f), 0.9f));
        script.At(4.4f, stage.ViewTo(new FilmView(new Vector3(0, 2.1f, 0), 18), 2.4f));
        script.At(7.3f, stage.ViewTo(new FilmView(new Vector3(0, 2.3f, 0), 19), 0.4f));

        // Round and round, ever faster; the snowman begins late and has to hurry.
        script.At(0.75f, whirlix.Circle(Middle, Rounds, CirclingSeconds).WithEase(Ease.InQuad), whirlix.SpinTo(6, CirclingSeconds));
        // Starts 0.15 s after the whirlix and takes 0.15 s less, so both end their seven rounds at
        // 3.75, where the next moves take over.
        script.At(0.9f, snowman.TurnTo(360 * Rounds, CirclingSeconds - 0.15f).WithEase(Ease.InQuad));
        script.At(0.75f, whirlix.LeanTo(0, 4, 0.2f));
        for (var i = 0; i < 12; i++)
            script.At(1.6f + (0.18f * i), () => stage.Effects.Dust(whirlix.Transform.Position, 4));

        for (var i = 0; i < Rounds; i++)
        {
            var pitch = 0.8f + (0.1f * i);
            // InQuad has covered the square of the elapsed share of time, so the square root finds
            // the middle of each round: i = 0 sounds at 0.75 + 3 × √(0.5 / 7), about 1.55 s, and i
            // = 6 at about 3.64 s.
            script.At(0.75f + (CirclingSeconds * MathF.Sqrt((i + 0.5f) / Rounds)), () => stage.Sounds.Play(SoundPresetId.WhirlixLeap, 0.5f, pitch));
        }

        // Now somebody else is the top.
        script.At(3.75f, whirlix.GoTo(new Vector3(-1.1f, 0, -0.8f), 0.3f).WithEase(Ease.OutQuad),
            whirlix.LeanTo(-16, 0, 0.12f), whirlix.SpinTo(2, 0.4f));
        script.At(3.95f, whirlix.LeanTo(0, 0, 0.4f).WithEase(Ease.OutBack));
        // Turn targets are totals and not steps: 360 × 16 after 360 × 7 makes nine more rounds.
        script.At(3.75f, snowman.TurnTo(360 * (Rounds + 9), 2.3f).WithEase(Ease.OutQuad), snowman.StretchTo(1.18f, 0.5f), snowman.ReelTo(4, 0.5f));
        script.At(3.8f, () => stage.Sounds.Play(SoundPresetId.PowerUp));
        script.At(4.45f, whirlix.LeanTo(12, 4, 0.3f));
        script.At(5, whirlix.LeanTo(-8, 6, 0.3f));
        script.At(5.5f, snowman.StretchTo(1, 0.5f), snowman.ReelTo(15, 0.5f));
        script.At(5.6f, whirlix.LeanTo(10, 0, 0.3f));
        script.At(5.75f, () => stage.Sounds.Play(SoundPresetId.Stopped));

        // It holds itself straight. Almost.
        script.At(6.5f, snowman.ReelTo(0, 0.25f), snowman.StretchTo(1.06f, 0.25f));
        script.At(7, snowman.LeanTo(86, 0, 0.42f).WithEase(Ease.InQuad), whirlix.LeanTo(-10, 0, 0.2f));
        script.At(7, () => stage.Sounds.Play(SoundPresetId.BloomPartLeave, 0.7f, 0.45f));
        script.At(7.4f, snowman.GrowTo(0, 0.05f), stage.Shake(0.12f), diamond.GrowTo(1.5f, 0.12f));
        script.At(7.4f, () =>
        {
            stage.Sounds.Play(SoundPresetId.FallImpact);
            stage.Sounds.Play(SoundPresetId.BloomOpen, 0.7f);
            for (var x = 0.2f; x < 2.4f; x += 0.5f)
                stage.Effects.Dust(new Vector3(x, 0.4f, 0.3f), 16);
        });

        // What a heart it had.
        script.At(7.4f, diamond.HopTo(new Vector3(-1.1f, 1.5f, -0.8f), 2.6f, 0.75f), diamond.TurnTo(720, 0.75f));
        script.At(7.9f, whirlix.LeanTo(0, 0, 0.2f));
        script.At(8.15f, () =>
        {
            // The height is multiplied by the carrier's scale: 1.74 × 0.85 is about 1.48, close to
            // the 1.5 where the hop ends, so the diamond hardly jerks as it settles.
            diamond.SitOn(whirlix, 1.74f);
            stage.Sounds.Play(SoundPresetId.Achieved);
            stage.Effects.Paper(whirlix.Transform.Position + (2 * Vector3.UnitY), 50);
            stage.Effects.Sparks(whirlix.Transform.Position + (2 * Vector3.UnitY), 20);
        });
        script.At(8.15f, whirlix.Squash(0.3f), whirlix.SpinTo(4, 0.3f));
        script.EndAt(9);
    }
}
