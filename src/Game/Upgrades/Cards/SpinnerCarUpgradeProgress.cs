/*
 * Draws the row of lamps and animates the newest one. SetProgress first puts each lamp into its
 * plain state, so it can be called at any moment, and then, if asked, builds a sequence in which
 * PopIn lights the last lamp and FadeAll empties the row. That emptying ends in a call of
 * SetProgress with 0, which leaves the lamps dark but ready for the next round.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Game.Upgrades;

namespace UI.CarUpgradeQuest;

/// <summary>A row of five lamps. One more lights with every upgrade; after the fifth the row begins anew.</summary>
public sealed class SpinnerCarUpgradeProgress : UiComponent
{
    public const int Count = 5;

    private const float LampSize = 24;
    private const float Spacing = 30;
    private const float DimAlpha = 0.05f;
    private const float FadeSeconds = 0.12f;
    private const float PopSeconds = 0.08f;

    private readonly Image[] lamps = new Image[Count];
    private Sequence? motion;

    private UpgradeCardSettings Settings => field ??= World.Settings<UpgradeCardSettings>();

    /// <param name="x">Of the middle of the first lamp.</param>
    public static SpinnerCarUpgradeProgress Add(UiRect parent, float x, float y)
    {
        var row = parent.NewChild<SpinnerCarUpgradeProgress>("Lamps");
        // The row is 24 + 30 * 4 = 144 wide: the lamps begin at 0, 30, 60, 90 and 120, and the
        // last ends at 144.
        row.Rect.At(x - (LampSize / 2), y - (LampSize / 2), LampSize + (Spacing * (Count - 1)), LampSize);
        for (var i = 0; i < Count; i++)
            row.lamps[i] = AddLamp(row.Rect, i * Spacing);

        return row;
    }

    /// <param name="resetAfterFill">Empties the row once the new lamp has been seen.</param>
    /// <param name="animateLatestColumn">Lets the last of the lit lamps pop in.</param>
    public void SetProgress(int currentProgress, bool resetAfterFill = false, bool animateLatestColumn = false)
    {
        // Stops without completing, so an emptying still to come from an earlier call can't wipe
        // out the new progress.
        motion?.Kill();
        var light = new BoxSprite(Settings.ActiveColor, Settings.ActiveBottomColor, radius: 9);
        for (var i = 0; i < Count; i++)
        {
            lamps[i].Sprite = light;
            // A progress of 3 lights the lamps 0 to 2. Values below 1 light none, and values above
            // 5 light the full row.
            Light(lamps[i], i < currentProgress);
        }

        // Only 1 to 5 have a latest lamp to pop in. Without the pop the method ends here, so
        // resetAfterFill has no effect on its own.
        if (!animateLatestColumn || currentProgress is < 1 or > Count)
            return;

        // Unscaled, so the lamps keep their pace when game time is slowed or halted.
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object);
        PopIn(lamps[currentProgress - 1]);
        if (resetAfterFill)
            FadeAll();
    }

    /// <summary>
    /// Jumps to the end, so that no lamp is left dim or enlarged.
    /// </summary>
    protected override void OnDisabled() => motion?.Kill(complete: true);

    private static Image AddLamp(UiRect row, float x)
    {
        var socket = row.AddImage("Lamp", new BoxSprite(Theme.Ink with { A = 0.5f }, radius: 11));
        socket.Rect.At(x, 0, LampSize, LampSize);
        var light = socket.Rect.AddImage("Light", new BoxSprite(Color.White));
        light.Rect.Fill(3, 3, 3, 3);
        light.Object.IsActiveSelf = false;
        // Returns the light and not its socket, so the dark socket stays visible while the lamp is
        // off.
        return light;
    }

    private static void Light(Image lamp, bool isLit)
    {
        (lamp.Alpha, lamp.Transform.LocalScale) = (1, Vector3.One);
        lamp.Object.IsActiveSelf = isLit;
    }

    private void PopIn(Image lamp)
    {
        lamp.Alpha = DimAlpha;
        // The pop takes 0.12 + 0.08 + 0.08 = 0.28 s.
        motion!.Append(lamp.FadeTo(1, FadeSeconds))
            .Append(lamp.Transform.ScaleTo(1.12f, PopSeconds))
            .Append(lamp.Transform.ScaleTo(1, PopSeconds).WithEase(Ease.InQuad));
    }

    private void FadeAll()
    {
        motion!.AppendPause(0.3f);
        // Read once before the loop, because inserted fades lengthen the sequence; read anew for
        // each lamp, it would make them fade one after another. After a pop the fade starts at
        // 0.58 s, and the row is emptied at 0.7 s.
        var start = motion.Duration;
        foreach (var lamp in lamps)
            motion.Insert(start, lamp.FadeTo(DimAlpha, FadeSeconds));

        motion.AppendCall(() => SetProgress(0));
    }
}
