/*
 * Plays a film in which the whirlix jumps twice for a hanging coin, then launches itself out of
 * the picture and comes down on the coin after it has dropped. Direct places the actors and enters
 * timed tweens and callbacks into stage.Script. Jump writes a whole leap into the script while
 * Direct runs, whereas Burst is called from callbacks and acts at once. The cues need not be
 * entered in order of time, as each carries its own second.
 */
using Engine.Motion;
using QL.Sound;

namespace Game.Films;

/// <summary>The whirlix wants a coin that hangs too high. It tries hard, then much too hard.</summary>
internal sealed class TooHigh : Film
{
    private const float CoinHeight = 4.7f;

    public override FilmColors Colors => FilmColors.Meadow;

    public override IReadOnlyList<string> Models { get; } = ["props/Coin", "plants/Bush_A", "plants/Bush_B", "plants/Oak_A", "plants/Flowers_Pink"];

    public override void Direct(FilmStage stage)
    {
        stage.AddProp("plants/Oak_A", new Vector3(-4.4f, 0, 5.5f), 0.9f, shadowWidth: 3.4f);
        stage.AddProp("plants/Bush_A", new Vector3(2.3f, 0, 3.2f), 0.9f, shadowWidth: 2);
        stage.AddProp("plants/Bush_B", new Vector3(4.8f, 0, 4.4f), 1.3f, shadowWidth: 2);
        stage.AddProp("plants/Flowers_Pink", new Vector3(-1.7f, -0.1f, 1.7f), shadowWidth: 0);
        var whirlix = stage.AddWhirlix(new Vector3(-0.9f, 0, 0));
        var coin = stage.AddProp("props/Coin", new Vector3(0, CoinHeight, 0.6f), 1.8f, middle: 0.34f, shadowWidth: 0.7f);
        var script = stage.Script;
        script.At(0, coin.TurnTo(900, 5.2f).WithEase(Ease.Linear));

        // There it is.
        stage.View = new FilmView(new Vector3(-0.5f, 1.6f, 0), 14);
        script.At(0.95f, stage.ViewTo(FilmView.Whole, 0.6f));
        script.At(0.7f, whirlix.GoTo(Vector3.Zero, 0.45f).WithEase(Ease.InOutQuad), whirlix.LeanTo(9, 0, 0.2f));
        script.At(1.1f, whirlix.LeanTo(0, -13, 0.22f), whirlix.StretchTo(1.1f, 0.22f));
        Jump(at: 1.6f, height: 1.3f, seconds: 0.5f, depth: 0.22f);
        Jump(at: 2.5f, height: 2.5f, seconds: 0.68f, depth: 0.34f);
        // The second jump leaves the ground at 2.7 and is highest at 3.04, so the coin sways just
        // as the whirlix comes nearest.
        script.At(2.95f, coin.LeanTo(16, 0, 0.14f));
        script.At(3.1f, coin.LeanTo(0, 0, 0.7f).WithEase(Ease.OutElastic));

        // A sigh, a thought, and all its strength.
        script.At(3.65f, whirlix.LeanTo(0, 17, 0.3f), whirlix.ReelTo(5, 0.3f), whirlix.StretchTo(0.92f, 0.3f), whirlix.SpinTo(0.8f, 0.3f));
        script.At(3.6f, stage.ViewTo(new FilmView(new Vector3(0, 2, 0), 16), 1.3f));
        script.At(5.24f, stage.ViewTo(FilmView.Whole, 0.3f));
        script.At(4.35f, whirlix.LeanTo(0, 0, 0.15f), whirlix.ReelTo(0, 0.2f), whirlix.SpinTo(9, 0.8f).WithEase(Ease.InQuad));
        script.At(4.4f, whirlix.StretchTo(0.55f, 0.85f).WithEase(Ease.InOutSine));
        script.At(4.44f, () => stage.Sounds.Play(SoundPresetId.BloomClose, 0.7f, 0.35f));
        for (var i = 0; i < 5; i++)
            script.At(4.5f + (0.16f * i), () => stage.Effects.Dust(whirlix.Transform.Position, 5));

        // InQuad makes it gather speed: its foot passes the coin's 4.7 m after about 0.2 s, near
        // 5.5. It keeps the stretch of 1.6 until the squash at 7.36 brings it back to 1.
        script.At(5.3f, whirlix.StretchTo(1.6f, 0.07f), whirlix.GoTo(new Vector3(0, 13, 0), 0.34f).WithEase(Ease.InQuad), stage.Shake(0.14f));
        script.At(5.3f, () => Burst(SoundPresetId.LaunchThrow));
        // Continues from the 900 degrees reached at 5.2, so this adds six rounds.
        script.At(5.42f, coin.TurnTo(900 + 2160, 1.1f).WithEase(Ease.OutQuad));

        // Nobody is there when the coin comes down by itself.
        script.At(6.25f, coin.GoTo(new Vector3(0, 0, 0), 0.36f).WithEase(Ease.InQuad));
        // A small bounce on the spot, which ends at 6.89 with the second, softer sound.
        script.At(6.61f, coin.HopTo(new Vector3(0, 0, 0), 0.35f, 0.28f));
        script.At(6.61f, () => stage.Sounds.Play(SoundPresetId.CoinLand));
        script.At(6.89f, () => stage.Sounds.Play(SoundPresetId.CoinLand, 0.6f, 1.1f));
        script.At(7.1f, whirlix.GoTo(new Vector3(0, 0.2f, 0), 0.26f).WithEase(Ease.Linear));
        // The coin tips about its centre, 0.34 × 1.8 or about 0.61 m above its place. Sinking the
        // place by 0.5 leaves it lying about 0.11 m above the ground, below the whirlix that lands
        // at 0.2.
        script.At(7.3f, coin.LeanTo(0, -90, 0.06f), coin.GoTo(new Vector3(0, -0.5f, 0), 0.06f));
        script.At(7.36f, whirlix.Squash(0.45f), whirlix.SpinTo(3, 0.3f), stage.Shake(0.12f));
        script.At(7.36f, () =>
        {
            Burst(SoundPresetId.FinishCoinBlast);
            stage.Effects.Coins(whirlix.Transform.Position, 26);
            stage.Effects.Paper(whirlix.Transform.Position + Vector3.UnitY, 60);
        });
        script.At(7.5f, stage.ViewTo(new FilmView(new Vector3(0, 2.2f, 0), 17), 1));
        script.EndAt(8.5f);

        // Crouches, leaps 0.2 s after the given time and lands when the hop is over: at 1.6 with
        // 0.5 s in the air, it leaves at 1.8 and lands at 2.3. The depth sets crouch, stretch and
        // squash alike.
        void Jump(float at, float height, float seconds, float depth)
        {
            script.At(at, whirlix.StretchTo(1 - depth, 0.18f).WithEase(Ease.OutQuad), whirlix.LeanTo(0, 0, 0.18f));
            script.At(at + 0.2f, whirlix.StretchTo(1 + depth, 0.1f), whirlix.HopTo(Vector3.Zero, height, seconds));
            script.At(at + 0.2f, () => stage.Sounds.Play(SoundPresetId.WhirlixLeap));
            script.At(at + 0.3f, whirlix.StretchTo(1, seconds * 0.5f));
            script.At(at + 0.2f + seconds, whirlix.Squash(depth));
            script.At(at + 0.2f + seconds, () =>
            {
                // A deeper jump lands louder: 0.22 gives 0.55, and 0.34 gives 0.85.
                stage.Sounds.Play(SoundPresetId.WhirlixSlam, depth * 2.5f);
                stage.Effects.Dust(whirlix.Transform.Position, 12);
            });
        }

        void Burst(SoundPresetId sound)
        {
            stage.Sounds.Play(sound);
            stage.Effects.Dust(Vector3.Zero, 24);
            stage.Effects.Sparks(Vector3.UnitY * 0.5f, 24);
        }
    }
}
