/*
 * Plays a banner of about two seconds when a run ends with a new best distance. Add builds it,
 * Initialize hides it, and OnRunEnded calls Play, which runs one sequence in unscaled time. Stop
 * is the common way back to rest: it serves the end of the sequence, a reset run, disabling and
 * the start of each Play.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using QL.Sound;
using UI.Screens;

namespace Game.Idle;

/// <summary>Hails a run that went farther than any before on this level: a ribbon slides in before rays, shakes, and leaves.</summary>
public sealed class NewBestBanner : UiComponent, IScreenInitializable
{
    /// <summary>At the lower edge, where the speed stood: above it lies the whirlix, or its pieces, and the flag of the record.</summary>
    private const float Height = 1790;

    /// <summary>With its tails, which stick out, it just fills the screen.</summary>
    private const float Width = 840;

    private const float WaitSeconds = 0.08f;
    private const float FadeInSeconds = 0.2f;
    private const float SlideSeconds = 0.45f;
    private const float SlideFrom = 412;
    private const float Overshoot = 1.4f;
    private const float ShakeSeconds = 0.35f;
    private const float ShakeDegrees = 10;
    private const int Swings = 6;
    private const float StaySeconds = 0.8f;
    private const float FadeOutSeconds = 0.25f;

    private CanvasGroup area = null!;
    private UiRect slide = null!;
    private Sequence? motion;

    public Label Title { get; private set; } = null!;

    public static NewBestBanner Add(UiRect screen)
    {
        var area = screen.NewChild<CanvasGroup>("BestScoreArea");
        area.Rect.Fill();
        // The banner lies over the screen, so it must let presses through to what is below.
        area.BlocksPointer = false;
        area.Rect.AddImage("Rays", new RaysSprite(Color.FromHex("FFF0A8") with { A = 0.6f })).Rect.Around(540, Height, 900, 900);
        var slide = area.Rect.NewChild("BestScore").Around(540, Height, Width, 156);
        var ribbon = Ribbon.Add(slide, "", Tone.Yellow);
        ribbon.Rect.Fill();
        ribbon.Title.Style = Theme.Text(110);
        // Long words would run below the trophy and the star.
        ribbon.Title.Rect.Fill(108, 0, 64, 0);
        slide.AddIcon("trophy", shadow: 6).Rect.Around(12, 60, 200, 200);
        slide.AddIcon("star").Rect.Around(Width - 18, 14, 110, 110);
        // The component sits on the screen and not on the area, which Stop switches off, so it
        // still hears of the next run.
        return screen.Object.Add(new NewBestBanner { area = area, slide = slide, Title = ribbon.Title });
    }

    public void Initialize() => Stop();

    public void Play()
    {
        Stop();
        area.Object.IsActiveSelf = true;
        area.Alpha = 0;
        // Stop has just put the ribbon at its place, so it is moved 412 aside from there, and the
        // tween's target takes the same 412 off again.
        slide.AnchoredPosition += new Vector2(SlideFrom, 0);
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).WithDelay(WaitSeconds)
            .Append(slide.AnchoredXTo(slide.AnchoredPosition.X - SlideFrom, SlideSeconds).WithEase(Ease.OutBack, Overshoot))
            .Join(area.FadeTo(1, FadeInSeconds).WithEase(Ease.OutCubic));
        motion.AppendCall(static () => SoundService.Play(SoundPresetId.Achieved, volume: 0.7f));
        // The swings change sides and die down: 10, -8.3, 6.7, -5, 3.3 and -1.7 degrees. The
        // Swing(0) after them sets the ribbon straight, so the shaking takes seven steps of 0.35 /
        // 6 s, about 0.41 s.
        for (var i = 0; i < Swings; i++)
            motion.Append(Swing((i % 2 == 0 ? ShakeDegrees : -ShakeDegrees) * (1 - ((float)i / Swings))));

        motion.Append(Swing(0)).AppendPause(StaySeconds).Append(area.FadeTo(0, FadeOutSeconds).WithEase(Ease.InCubic)).OnComplete(Stop);
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += OnRunEnded;
        CurrentWhirlix.Instance.RunReset += Stop;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= OnRunEnded;
        CurrentWhirlix.Instance.RunReset -= Stop;
        Stop();
    }

    private void OnRunEnded(RunResult result)
    {
        if (result.IsNewBestDistance)
            Play();
    }

    /// <summary>
    /// It may come in the middle of a slide or swing, so place and rotation are both reset. Alpha
    /// is left alone, as Play sets it to 0.
    /// </summary>
    private void Stop()
    {
        motion?.Kill();
        slide.Around(540, Height, Width, 156);
        slide.Transform.LocalRotation = Quaternion.Identity;
        area.Object.IsActiveSelf = false;
    }

    private Tween Swing(float degrees) =>
        slide.Transform.RotateLocalTo(Rotations.FromEuler(0, 0, degrees), ShakeSeconds / Swings).WithEase(Ease.InOutSine);
}
