using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>What happens to a coin when a factor flies into it: it swells, paper bursts out of it, and a shine runs over it.</summary>
public sealed class RewardCoinImpactFeedback : UiComponent
{
    private static readonly ParticleFlight Burst = new()
    {
        SpreadDegrees = 300,
        Speed = new(350, 1100),
        Gravity = 1500,
        Size = new(16, 30),
        SpinDegrees = new(-360, 360),
        Tumbles = new(0.8f, 2.4f),
        LifeSeconds = new(0.7f, 1.3f),
    };

    private UiMaskedShineSweep shine = null!;
    private UiParticles paper = null!;
    private Tween? punch;

    /// <param name="above">The paper flies before all that was added to it earlier.</param>
    public static RewardCoinImpactFeedback Add(Image coin, UiRect above)
    {
        var paper = above.NewChild<UiParticles>("Impact");
        paper.Sprites = [new BoxSprite(Color.White, radius: 3) { Size = new Vector2(20, 27) }];
        (paper.Colors, paper.Flight, paper.Burst, paper.Duration, paper.UsesUnscaledTime) = (Confetti.Colors, Burst, 60, 0.01f, true);
        paper.Rect.Size = new Vector2(40);
        return coin.Object.Add(new RewardCoinImpactFeedback
        {
            shine = UiMaskedShineSweep.Add(coin.Rect, Parts.Picture("coin", shadow: 0), playsOnEnable: false), paper = paper,
        });
    }

    /// <returns>All but the paper, which flies on.</returns>
    public Tween Play(RewardX3BurstSettings settings)
    {
        punch?.Kill();
        HapticService.PlayPreset(HapticPresetId.RewardX3CoinImpactMedium);
        SoundService.Play(SoundPresetId.RewardX3CoinImpact);
        paper.Transform.Position = new Vector3(Rect.WorldCenter, 0);
        paper.Play();
        return punch = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).OnEnd(Rest)
            .Append(Transform.ScaleTo(settings.ImpactPunchScale, settings.ImpactPunchUpDuration).WithEase(settings.ImpactPunchUpEase))
            .Append(Transform.ScaleTo(1, settings.ImpactPunchDownDuration).WithEase(settings.ImpactPunchDownEase))
            .AppendCall(() => shine.PlayOnce(settings.ShineSweepDuration, settings.ShineSweepEase))
            .AppendPause(settings.ShineSweepDuration);
    }

    protected override void OnDisabled() => punch?.Kill();

    private void Rest() => Transform.LocalScale = Vector3.One;
}
