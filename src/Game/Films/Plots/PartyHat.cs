/*
 * Plays a film in which the whirlix rams a cone, looks for it in vain and gets it on its head.
 * Direct places the actors and enters timed tweens and callbacks into stage.Script. The cone's
 * long flight sets the pace: the search has to fit into it, and the whirlix must stand upright at
 * x = 0.3 when it ends at 2.53.
 */
using Engine.Motion;
using QL.Sound;

namespace Game.Films;

/// <summary>Whoever knocks over a cone wears it.</summary>
internal sealed class PartyHat : Film
{
    public override FilmColors Colors => FilmColors.Candy;

    public override IReadOnlyList<string> Models { get; } = ["props/Cone", "props/CandyPole"];

    public override void Direct(FilmStage stage)
    {
        stage.AddProp("props/CandyPole", new Vector3(-2.9f, 0, 3.6f), shadowWidth: 0.8f);
        stage.AddProp("props/CandyPole", new Vector3(3.1f, 0, 4.4f), 1.2f, shadowWidth: 0.8f);
        var whirlix = stage.AddWhirlix(new Vector3(-1.2f, 0, 0), 1.1f);
        var cone = stage.AddProp("props/Cone", new Vector3(1.2f, 0, 0), 1.5f, middle: 0.36f, shadowWidth: 0.7f);
        var script = stage.Script;

        stage.View = new FilmView(new Vector3(-0.2f, 1.9f, 0), 17);
        script.At(1.05f, stage.ViewTo(FilmView.Whole, 0.4f));
        script.At(2.5f, stage.ViewTo(new FilmView(new Vector3(0, 2, 0), 16), 0.7f));
        script.At(0.55f, whirlix.LeanTo(-18, 0, 0.28f), whirlix.StretchTo(0.85f, 0.28f), whirlix.SpinTo(6, 0.3f));
        script.At(0.9f, whirlix.LeanTo(20, 0, 0.08f), whirlix.StretchTo(1, 0.1f), whirlix.GoTo(new Vector3(0.5f, 0, 0), 0.2f).WithEase(Ease.InQuad));
        // The height counts from the line between start and end: halfway the cone is at 0.875 +
        // 4.6, about 5.5 m. Three full turns in the same 1.45 s bring it down upright.
        script.At(1.08f, cone.HopTo(new Vector3(0.3f, 1.75f, 0), 4.6f, 1.45f), cone.LeanTo(1080, 0, 1.45f).WithEase(Ease.Linear), stage.Shake(0.08f));
        script.At(1.08f, () =>
        {
            stage.Sounds.Play(SoundPresetId.ConeKnock);
            stage.Effects.Sparks(new Vector3(1, 0.5f, 0), 14);
        });
        script.At(1.1f, whirlix.GoTo(new Vector3(0.3f, 0, 0), 0.3f), whirlix.LeanTo(0, 0, 0.3f).WithEase(Ease.OutBack), whirlix.SpinTo(2, 0.3f));

        // Where is it?
        script.At(1.5f, whirlix.LeanTo(17, 3, 0.2f));
        script.At(1.95f, whirlix.LeanTo(-17, 3, 0.22f));
        script.At(2.35f, whirlix.LeanTo(0, 0, 0.16f));
        script.At(2.53f, whirlix.Squash(0.42f));
        // Runs at the moment the hop ends, since SitOn sets Place to zero and a tween still
        // running would write it again.
        script.At(2.53f, () =>
        {
            (cone.Lean, cone.Size) = (Vector2.Zero, 1.35f);
            // From here the cone takes its pose from the whirlix and follows its hop, squash and
            // sway without cues of its own. Its own lean still adds to that, so it is cleared
            // first.
            cone.SitOn(whirlix, 1.32f);
            stage.Sounds.Play(SoundPresetId.UpgradePartSnap, 0.7f);
        });

        // Well then.
        script.At(3.15f, whirlix.HopTo(new Vector3(0, 0, 0), 1, 0.45f), whirlix.SpinTo(5, 0.3f));
        script.At(3.15f, () =>
        {
            stage.Sounds.Play(SoundPresetId.Success);
            stage.Effects.Paper(new Vector3(-1.4f, 0.2f, 0), 40);
            stage.Effects.Paper(new Vector3(1.4f, 0.2f, 0), 40);
        });
        script.At(3.6f, whirlix.Squash(0.25f));
        script.At(3.9f, whirlix.LeanTo(9, 0, 0.2f));
        script.At(4.15f, whirlix.LeanTo(-9, 0, 0.25f));
        script.At(4.45f, whirlix.LeanTo(0, 0, 0.2f));
        script.EndAt(4.8f);
    }
}
