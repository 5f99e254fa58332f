using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>Lets a light flicker and die, again and again: the image beside it is the dark one, which covers the lit one below.</summary>
public sealed class OutOfTicketsLightOffAnimator : Component
{
    private Sequence? flicker;

    public float StartDelay { get; init; } = 0.5f;

    /// <summary>How long it then stays dark.</summary>
    public float OffHold { get; init; } = 0.35f;

    public float LoopPause { get; init; } = 0.2f;

    private Image LightOff => field ??= Object.Require<Image>();

    /// <summary>Lets an icon of energy go out, and come back for a moment every few seconds.</summary>
    /// <returns>The dark one.</returns>
    public static Image AddTo(Image energy)
    {
        var dark = energy.Rect.AddIcon("energy-empty", shadow: 0);
        dark.Rect.Fill();
        dark.Object.Add(new OutOfTicketsLightOffAnimator { StartDelay = 0, OffHold = 2.5f, LoopPause = 0 });
        return dark;
    }

    protected override void OnEnabled()
    {
        LightOff.Alpha = 0;
        flicker = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever();
        flicker.AppendPause(StartDelay);
        Fade(0.42f, 0.045f, Ease.OutQuad);
        Fade(0.04f, 0.1f, Ease.OutQuad);
        flicker.AppendPause(0.22f);
        Fade(0.72f, 0.05f, Ease.OutQuad);
        Fade(0.08f, 0.14f, Ease.OutQuad);
        flicker.AppendPause(0.16f);
        Fade(0.58f, 0.04f);
        Fade(0.18f, 0.06f);
        Fade(0.88f, 0.05f);
        Fade(0.22f, 0.16f, Ease.OutQuad);
        flicker.AppendPause(0.1f);
        Fade(0.7f, 0.08f, Ease.InQuad);
        Fade(0.38f, 0.18f, Ease.OutQuad);
        Fade(0.9f, 0.06f);
        Fade(0.48f, 0.16f, Ease.OutQuad);
        Fade(0.12f, 0.08f, Ease.OutQuad);
        Fade(0.78f, 0.07f);
        Fade(0.28f, 0.09f);
        Fade(0.95f, 0.1f);
        Fade(0.82f, 0.12f, Ease.OutQuad);
        Fade(1, 0.42f, Ease.InQuad);
        flicker.AppendPause(OffHold);
        Fade(0.55f, 0.08f);
        Fade(0.18f, 0.1f, Ease.OutQuad);
        Fade(0.4f, 0.06f);
        Fade(0, 0.22f, Ease.OutQuad);
        flicker.AppendPause(LoopPause);
    }

    protected override void OnDisabled() => flicker?.Kill();

    private void Fade(float alpha, float seconds, Ease ease = Ease.Linear) => flicker!.Append(LightOff.FadeTo(alpha, seconds).WithEase(ease));
}
