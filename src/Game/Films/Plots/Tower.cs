/*
 * Plays a film in which a small whirlix knocks three crates out from below a chest and a great
 * whirlix, then runs into the chest, which bursts open. Direct builds the tower and enters the
 * cues into stage.Script, and Knock adds those of one crate. Knock also takes the crate from the
 * queue and flips side while Direct runs, so its calls must stand in order of time and before the
 * moves that use side. Thud and Shower run later, from the script, and read where the actors are
 * at that moment.
 */
using Engine.Motion;
using QL.Sound;
using SpinnerChest.Idle;

namespace Game.Films;

/// <summary>A small whirlix knocks the crates out from below a great one. What it hits last is no crate.</summary>
internal sealed class Tower : Film
{
    private const int Crates = 3;
    private const float CrateHeight = 0.94f;
    private const float ChestHeight = 1.05f;

    /// <summary>From one edge of the picture to the other.</summary>
    private const float DashSeconds = 0.5f;

    public override FilmColors Colors => FilmColors.Desert;

    public override IReadOnlyList<string> Models { get; } = ["props/Crate", "props/Chest", "plants/Cactus_A", "plants/Cactus_B", "props/Rock_Sand_1"];

    public override void Direct(FilmStage stage)
    {
        stage.AddProp("plants/Cactus_A", new Vector3(-2.6f, 0, 4.6f), 0.9f, shadowWidth: 1.4f);
        stage.AddProp("plants/Cactus_B", new Vector3(4.2f, 0, 5.4f), shadowWidth: 1.4f);
        stage.AddProp("props/Rock_Sand_1", new Vector3(2.7f, 0, 3.8f), 0.5f, shadowWidth: 2);
        var crates = new Queue<Actor>();
        // Queued from the ground up, so that Dequeue hands out the lowest crate. A middle of 0.4
        // at size 0.94 / 0.8 lies 0.47 m up, half a crate's height, so a knocked crate tumbles
        // about its centre.
        for (var i = 0; i < Crates; i++)
            crates.Enqueue(stage.AddProp(
                "props/Crate", new Vector3(0, i * CrateHeight, 0), CrateHeight / 0.8f, turn: 14 - (11 * i), middle: 0.4f, part: "Shell"));

        var chest = stage.AddProp("props/Chest", new Vector3(0, Crates * CrateHeight, 0), 1.12f, turn: 8, shadowWidth: 1.3f);
        var lid = chest.Transform.FindDeep("Lid")!;
        var treasure = new ChestTreasure(lid.Parent!);
        var great = stage.AddWhirlix(new Vector3(0, (Crates * CrateHeight) + ChestHeight, 0), 0.95f);
        var small = stage.AddWhirlix(new Vector3(-stage.Edge, 0, 0), 0.5f);
        small.Spin = 4;
        var script = stage.Script;
        // The direction of the next dash: 1 to the right, -1 to the left. Three knocks leave it at
        // -1, so below them side * -0.95 is a place on the right, where the small one last went.
        var side = 1;

        stage.View = new FilmView(new Vector3(0, 4.9f, 0), 13);
        script.At(0.6f, stage.ViewTo(FilmView.Whole, 0.6f));
        script.At(0.6f, great.LeanTo(7, 6, 0.3f));
        script.At(0.95f, great.LeanTo(0, 0, 0.2f));
        Knock(at: 1.25f);
        Knock(at: 2.15f);
        Knock(at: 2.85f);

        // The fourth time it hurts.
        script.At(3.2f, stage.ViewTo(new FilmView(new Vector3(0, 2.1f, 0), 19), 0.7f));
        script.At(3.75f, small.GoTo(new Vector3(side * -0.95f, 0, 0), 0.24f).WithEase(Ease.Linear), small.LeanTo(side * 16, 0, 0.1f));
        script.At(3.99f, small.HopTo(new Vector3(side * -1.55f, 0, -0.4f), 0.8f, 0.45f), small.LeanTo(side * -25, 0, 0.2f),
            chest.LeanTo(side * 7, 0, 0.07f), stage.Shake(0.1f));
        script.At(3.99f, () =>
        {
            stage.Sounds.Play(SoundPresetId.RailEnter);
            stage.Effects.Sparks(new Vector3(side * -0.7f, 0.5f, 0), 16);
        });
        script.At(4.06f, chest.LeanTo(0, 0, 0.5f).WithEase(Ease.OutElastic), great.LeanTo(side * -8, 0, 0.15f));
        script.At(4.44f, small.LeanTo(0, 0, 0.2f), small.ReelTo(19, 0.2f), small.SpinTo(0.9f, 0.2f), small.Squash(0.3f));
        script.At(4.5f, great.LeanTo(side * -15, 12, 0.35f));

        // Something stirs below the great one.
        for (var i = 0; i < 3; i++)
        {
            // The great one stands free on the chest and is not seated on it, so its swaying needs
            // cues of its own, here against the chest's.
            script.At(5.2f + (0.13f * i), chest.LeanTo(i % 2 == 0 ? 5 : -5, 0, 0.06f), great.LeanTo(i % 2 == 0 ? -6 : 6, 0, 0.06f));
            script.At(5.2f + (0.13f * i), () => stage.Sounds.Play(SoundPresetId.ChestLand, 0.5f));
        }

        script.At(5.6f, chest.LeanTo(0, 0, 0.08f), chest.StretchTo(0.8f, 0.12f), small.ReelTo(1.5f, 0.3f), small.SpinTo(3, 0.3f));
        script.At(5.75f, lid.RotateLocalTo(Rotations.FromEuler(76, 0, 0), 0.14f), chest.StretchTo(1.12f, 0.1f), stage.Shake(0.16f));
        // Lands at 6.7, where the squash and the thud wait for it.
        script.At(5.75f, great.HopTo(new Vector3(side * 1.2f, 0, -1), 3.1f, 0.95f), great.LeanTo(side * 14, 0, 0.3f));
        script.At(5.7f, stage.ViewTo(new FilmView(new Vector3(0, 2.5f, 0), 21), 0.3f));
        script.At(5.75f, () =>
        {
            stage.Sounds.Play(SoundPresetId.FinishCoinBlast);
            stage.Effects.Flash(chest.Transform.Position + Vector3.UnitY);
            Shower();
        });
        script.At(5.75f, stage.Clock(seconds => treasure.Show(isSeen: true, seconds), 2));
        script.At(5.9f, chest.StretchTo(1, 0.3f).WithEase(Ease.OutBack));
        script.At(6.1f, Shower);
        script.At(6.5f, Shower);
        script.At(6.7f, great.Squash(0.35f), great.LeanTo(0, 0, 0.2f));
        script.At(6.7f, () => Thud(great, 0.8f));

        // Friends.
        foreach (var (who, at) in (ReadOnlySpan<(WhirlixActor, float)>)[(small, 6.85f), (great, 7.2f), (small, 7.45f)])
        {
            // The targets repeat the places where the two already stand, so they hop on the spot.
            // A change to either earlier landing place must be made here too.
            script.At(at, who.HopTo(who == great ? new Vector3(side * 1.2f, 0, -1) : new Vector3(side * -1.55f, 0, -0.4f), 0.7f, 0.36f));
            script.At(at + 0.36f, who.Squash(0.22f));
            script.At(at, () => stage.Sounds.Play(SoundPresetId.WhirlixLeap, 0.6f, who == great ? 1 : 1.5f));
        }

        script.EndAt(8.2f);

        void Knock(float at)
        {
            // The direction is copied because side flips before the script plays. The dash is
            // linear from edge to edge, so it crosses the tower at half time: a knock at 1.25 hits
            // at 1.5.
            var (way, hit) = (side, at + (DashSeconds / 2));
            var crate = crates.Dequeue();
            script.At(at, small.GoTo(new Vector3(way * stage.Edge, 0, 0), DashSeconds).WithEase(Ease.Linear), small.LeanTo(way * 14, 0, 0.1f));
            script.At(hit, crate.HopTo(new Vector3(way * (stage.Edge + 1), 0, -0.4f), 1.1f, 0.42f),
                crate.LeanTo(way * 420, 0, 0.42f).WithEase(Ease.Linear));
            script.At(hit, () =>
            {
                stage.Sounds.Play(SoundPresetId.ConeKnock);
                stage.Effects.Dust(new Vector3(0, 0.3f, 0), 8);
            });

            // What stood on it hangs in the air for a moment, as it should.
            var fall = hit + 0.12f;
            var level = 0;
            foreach (var above in (ReadOnlySpan<Actor>)[.. crates, chest, great])
            {
                // The crates left are counted after the hit one is gone. With two left they go to
                // 0 and 0.94, the chest to 1.88, and the great one, at level 3 but capped at 2, to
                // 1.88 + 1.05. With none left, the chest stands on the ground.
                var height = (MathF.Min(level, crates.Count) * CrateHeight) + (above == great ? ChestHeight : 0);
                // Each level starts 0.02 s after the one below it, so the tower drops from the
                // bottom up.
                script.At(fall + (0.02f * level), above.GoTo(new Vector3(0, height, 0), 0.17f).WithEase(Ease.InQuad));
                script.At(fall + (0.02f * level) + 0.17f, above.Squash(above == great ? 0.25f : 0.12f));
                level++;
            }

            script.At(fall, great.LeanTo(way * -13, 0, 0.15f));
            script.At(fall + 0.2f, great.LeanTo(0, 0, 0.6f).WithEase(Ease.OutElastic), stage.Shake(0.06f, 0.2f));
            script.At(fall + 0.17f, () => Thud(chest, 0.9f));
            side = -side;
        }

        void Thud(Actor who, float loudness)
        {
            stage.Sounds.Play(SoundPresetId.ChestLand, loudness);
            // The dust rises from the ground below the actor, however high it stands on the tower.
            stage.Effects.Dust(who.Transform.Position with { Y = 0.1f }, 14);
        }

        void Shower() => stage.Effects.Coins(chest.Transform.Position + (Vector3.UnitY * 0.7f), 16);
    }
}
