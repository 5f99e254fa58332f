/*
 * Plays a chase in three passes: a coin and the whirlix leave to the right, a huge coin drives the
 * whirlix back to the left, and then the whirlix returns balancing on top of it. Direct places the
 * actors and fills stage.Script with timed tweens and callbacks. The huge coin has to look as if
 * it rolls, so its Lean is worked out from the distance it travels by Turned.
 */
using Engine.Motion;
using QL.Sound;

namespace Game.Films;

/// <summary>The whirlix runs after a coin. Then something runs after the whirlix.</summary>
internal sealed class CoinHunt : Film
{
    private const float GreatSize = 5.4f;
    /// <summary>
    /// 5.4 × 0.34 is about 1.84 m. The huge coin gets the same 0.34 as its middle, so it leans
    /// about its centre; if the two differ, it no longer rolls true.
    /// </summary>
    private const float GreatRadius = GreatSize * 0.34f;

    public override FilmColors Colors => FilmColors.Meadow;

    public override IReadOnlyList<string> Models { get; } = ["props/Coin", "props/Windmill", "plants/Bush_A"];

    public override void Direct(FilmStage stage)
    {
        var windmill = stage.AddProp("props/Windmill", new Vector3(1.5f, 0, 7), 0.42f, turn: 195, shadowWidth: 4);
        stage.AddProp("plants/Bush_A", new Vector3(-2.4f, 0, 4), shadowWidth: 2);
        var (edge, script, top) = (stage.Edge, stage.Script, new Vector3(0, 2 * GreatRadius, 0));
        var great = stage.AddProp("props/Coin", new Vector3(edge + 3, 0, 0.4f), GreatSize, middle: 0.34f, shadowWidth: 0.6f);
        var whirlix = stage.AddWhirlix(new Vector3(-0.7f, 0, 0));
        var coin = stage.AddProp("props/Coin", new Vector3(0.9f, 0, 0), 1.2f, middle: 0.34f, shadowWidth: 0.7f);

        stage.View = new FilmView(new Vector3(0, 1.9f, 0), 17);
        script.At(0, windmill.Transform.FindDeep("Blades")!.TurnLocalBy(new Vector3(0, 0, 400), 5).WithEase(Ease.Linear));
        script.At(1.9f, stage.ViewTo(FilmView.Whole, 0.8f));
        // The place is read while the film is being set up, so the coin lands where it stood, at
        // 0.8 and just before it rolls off.
        script.At(0.55f, coin.HopTo(coin.Place, 0.5f, 0.25f), coin.LeanTo(-14, 0, 0.2f));
        script.At(0.55f, () => stage.Sounds.Play(SoundPresetId.Collect));
        script.At(0.85f, coin.GoTo(new Vector3(edge, 0, 0), 0.5f).WithEase(Ease.InQuad), coin.LeanTo(500, 0, 0.5f).WithEase(Ease.InQuad));
        script.At(0.95f, whirlix.LeanTo(-12, 0, 0.12f));
        script.At(1.1f, whirlix.LeanTo(20, 0, 0.1f), whirlix.GoTo(new Vector3(edge, 0, 0), 0.45f).WithEase(Ease.InQuad), whirlix.SpinTo(6, 0.3f));
        script.At(1.1f, () => Dash(1));

        // Silence. Then the ground trembles.
        script.At(1.85f, stage.Shake(0.07f, 0.9f));
        script.At(1.85f, () => stage.Sounds.Play(SoundPresetId.FallImpact, 0.7f, 0.7f));
        script.At(2.05f, whirlix.LeanTo(-24, 0, 0.05f), whirlix.GoTo(new Vector3(-edge, 0, 0), 0.6f).WithEase(Ease.Linear));
        script.At(2.05f, () => Dash(1.3f));
        script.At(2.2f, () => stage.Sounds.Play(SoundPresetId.WhirlixSlam, 1, 0.5f));
        // The way is twice edge + 3, hence twice the angle, negative because it rolls to the left.
        // Place and Lean need the same time and ease, or the coin slides.
        script.At(2.2f, great.GoTo(new Vector3(-edge - 3, 0, 0.4f), 1).WithEase(Ease.Linear),
            great.LeanTo(-2 * Turned(edge + 3), 0, 1).WithEase(Ease.Linear));

        // One has to know how to handle it.
        script.At(3.3f, () => (great.Lean, whirlix.Lean, whirlix.Place) = (new Vector2(-Turned(edge + 3), 0), Vector2.Zero, great.Place + top));
        // The coin was just given the lean that edge + 3 metres undo, so it arrives upright. The
        // whirlix covers the same way in the same time with the same ease, one diameter higher,
        // and therefore stays on top.
        script.At(3.35f, great.GoTo(new Vector3(0, 0, 0.4f), 1), great.LeanTo(0, 0, 1),
            whirlix.GoTo(top + new Vector3(0, 0, 0.4f), 1), whirlix.ReelTo(9, 0.4f));
        script.At(4.35f, whirlix.ReelTo(1, 0.3f), whirlix.Squash(0.2f));
        script.At(4.35f, () =>
        {
            stage.Sounds.Play(SoundPresetId.Achieved);
            stage.Effects.Paper(new Vector3(0, 3, 0), 70);
        });
        script.EndAt(5.3f);

        // A coin that rolls so far turns by so much.
        static float Turned(float metres) => float.RadiansToDegrees(metres / GreatRadius);

        void Dash(float pitch)
        {
            stage.Sounds.Play(SoundPresetId.WhirlixLeap, 1, pitch);
            stage.Effects.Dust(whirlix.Transform.Position, 14);
        }
    }
}
