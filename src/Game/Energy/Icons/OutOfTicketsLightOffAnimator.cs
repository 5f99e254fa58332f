/*
 * Runs an endless sequence on the alpha of the dark image, so that the lit icon beneath shines
 * through whenever the dark one fades. AddTo lays the dark image over the icon, enabling starts
 * the sequence if the settings ask for it, and disabling ends it. Play creates the sequence before
 * Wait and Fade append their steps to it, so these two can't be called without it.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using SpinnerEnergySystem.Configs;

namespace SpinnerEnergySystem;

/// <summary>Lets a light flicker and die, again and again: the image beside it is the dark one, which covers the lit one below.</summary>
public sealed class OutOfTicketsLightOffAnimator : Component
{
    private Sequence? flicker;

    private LightOffSettings Settings => field ??= World.Settings<SpinnerEnergySystemConfig>().LightOff;

    private Image LightOff => field ??= Object.Require<Image>();

    /// <summary>Lets an icon of energy go out, and come back for a moment every few seconds.</summary>
    /// <returns>The dark one.</returns>
    public static Image AddTo(Image energy)
    {
        var dark = energy.Rect.AddIcon("energy-empty", shadow: 0);
        dark.Rect.Fill();
        dark.Object.Add<OutOfTicketsLightOffAnimator>();
        return dark;
    }

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        // A sequence that still ran would pull at the same alpha as the new one.
        Stop();
        flicker = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever();
        Wait(Settings.StartDelay);
        Fade(0.42f, 0.045f, Ease.OutQuad);
        Fade(0.04f, 0.1f, Ease.OutQuad);
        Wait(0.22f);
        Fade(0.72f, 0.05f, Ease.OutQuad);
        Fade(0.08f, 0.14f, Ease.OutQuad);
        Wait(0.16f);
        Fade(0.58f, 0.04f);
        Fade(0.18f, 0.06f);
        Fade(0.88f, 0.05f);
        Fade(0.22f, 0.16f, Ease.OutQuad);
        Wait(0.1f);
        Fade(0.7f, 0.08f, Ease.InQuad);
        Fade(0.38f, 0.18f, Ease.OutQuad);
        Fade(0.9f, 0.06f);
        Fade(0.48f, 0.16f, Ease.OutQuad);
        Fade(0.12f, 0.08f, Ease.OutQuad);
        Fade(0.78f, 0.07f);
        Fade(0.28f, 0.09f);
        Fade(0.95f, 0.1f);
        Fade(0.82f, 0.12f, Ease.OutQuad);
        Fade(Settings.EndAlpha, 0.42f, Ease.InQuad);
        Wait(Settings.OffHold);
        Fade(0.55f, 0.08f);
        Fade(0.18f, 0.1f, Ease.OutQuad);
        Fade(0.4f, 0.06f);
        // Back to the alpha that Stop sets, so the next round begins without a jump.
        Fade(Settings.StartAlpha, 0.22f, Ease.OutQuad);
        Wait(Settings.LoopPause);
    }

    protected override void OnEnabled()
    {
        Stop();
        if (Settings.PlayOnEnable)
            Play();
    }

    protected override void OnDisabled() => Stop();

    private void Stop()
    {
        // A fade killed halfway leaves its alpha where it was, so the starting value is set by
        // hand.
        flicker?.Kill();
        LightOff.Alpha = Settings.StartAlpha;
    }

    /// <summary>
    /// Speed shortens pauses and fades alike: at 2, a pause of 0.22 takes 0.11 seconds.
    /// </summary>
    private void Wait(float seconds) => flicker!.AppendPause(seconds / Settings.Speed);

    private void Fade(float alpha, float seconds, Ease ease = Ease.Linear) =>
        flicker!.Append(LightOff.FadeTo(alpha, seconds / Settings.Speed).WithEase(ease));
}
