using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using QL.Sound;
using UI.Screens;

namespace Game.Idle;

/// <summary>
/// Tells what a run has reached: a win, a finish that was missed by little, or the farthest way so far. A ribbon slides in before rays, shakes,
/// and leaves. Small above it stands why the run went no farther.
/// </summary>
public sealed class RunEndBanner : UiComponent, IScreenInitializable
{
    /// <summary>At the lower edge, where the speed stood: above it lies the whirlix, or its pieces, and the flag of the record.</summary>
    private const float Height = 1790;

    /// <summary>With its tails, which stick out, it just fills the screen.</summary>
    private const float Width = 840;

    private const float ReasonAboveRibbon = 124;
    private const float ReasonFadeSeconds = 0.2f;

    private CanvasGroup area = null!;
    private UiRect slide = null!;
    private Sequence? motion;

    public Label Title { get; private set; } = null!;

    public Label Reason { get; private set; } = null!;

    public static RunEndBanner Add(UiRect screen)
    {
        var area = screen.NewChild<CanvasGroup>("BestScoreArea");
        area.Rect.Fill();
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
        var reason = screen.AddText("Reason", "", Theme.Display(64));
        reason.SmallestSize = 48;
        return screen.Object.Add(new RunEndBanner { area = area, slide = slide, Title = ribbon.Title, Reason = reason });
    }

    public void Initialize() => Clear();

    public void Play()
    {
        Stop();
        area.Object.IsActiveSelf = true;
        area.Alpha = 0;
        var settings = World.Settings<IdleScreenBestScoreSettings>();
        var (fade, way) = (settings.Fade, settings.Slide);
        var place = slide.AnchoredPosition.X + way.RestAnchoredPositionX;
        slide.AnchoredPosition = slide.AnchoredPosition with { X = place + way.StartOffsetX };
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).WithDelay(settings.PlayDelayAfterStop)
            .Append(slide.AnchoredXTo(place, way.Duration).WithEase(way.Ease, way.Overshoot))
            .Join(area.FadeTo(1, fade.FadeInDuration).WithEase(fade.FadeInEase))
            .AppendCall(static () => SoundService.Play(SoundPresetId.Achieved, volume: 0.7f));
        AppendShake(motion, settings.Shake);
        motion.AppendPause(fade.HoldDuration).Append(area.FadeTo(0, fade.FadeOutDuration).WithEase(fade.FadeOutEase)).OnComplete(Stop);
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += OnRunEnded;
        CurrentWhirlix.Instance.RunReset += Clear;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= OnRunEnded;
        CurrentWhirlix.Instance.RunReset -= Clear;
        Clear();
    }

    private void OnRunEnded(RunResult run)
    {
        var words = RunWords.For(run, World);
        if (RunWords.ReasonFor(run, World) is { } reason)
            Tell(reason, words is null ? Height : Height - ReasonAboveRibbon);

        if (words is null)
            return;

        Title.Text = words;
        Play();
    }

    /// <summary>For as long as the player sees the whirlix, since not every end explains itself.</summary>
    private void Tell(string reason, float y)
    {
        Reason.Text = reason;
        // Between the trophy and the star.
        Reason.Rect.Around(540, y, 640, 80);
        Reason.Alpha = 0;
        Reason.FadeTo(1, ReasonFadeSeconds).Unscaled();
    }

    private void Clear()
    {
        Stop();
        Reason.Text = "";
    }

    private void Stop()
    {
        motion?.Kill();
        slide.Around(540, Height, Width, 156);
        slide.Transform.LocalRotation = Quaternion.Identity;
        area.Object.IsActiveSelf = false;
    }

    private void AppendShake(Sequence sequence, BestScoreShake shake)
    {
        var (strength, swings) = (shake.RotationShakeStrength, shake.RotationVibrato);
        if (shake.Duration <= 0 || swings <= 0)
            return;

        if (shake.UseRotationRandomness)
        {
            sequence.Append(slide.Transform.ShakeRotation(shake.Duration, new Vector3(0, 0, strength), swings, shake.RotationRandomness));
            return;
        }

        for (var i = 0; i < swings; i++)
            Swing((i % 2 == 0 ? strength : -strength) * (1 - ((float)i / swings)));

        Swing(0);

        void Swing(float degrees) => sequence.Append(
            slide.Transform.RotateLocalTo(Rotations.FromEuler(0, 0, degrees), shake.Duration / swings).WithEase(Ease.InOutSine));
    }
}
