using Engine.Content;
using Engine.Motion;
using Engine.UI;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>
/// Celebrates that a reward is multiplied: what has offered it shrinks away, the rewards slide into its room, and the factor flies into
/// their first coin.
/// </summary>
public sealed class RewardX3Phase
{
    /// <summary>How far the rewards slide, so that they stand in the middle of what is left.</summary>
    private const float SlideWay = 136;

    private readonly GameWorld world;
    private readonly RewardX3BurstSettings settings;
    private readonly RewardX3BurstView burst;
    private readonly RewardCoinImpactFeedback impact;
    private Tween? collapse;

    /// <param name="rewards">Part of the screen. It lies below the star, and above its rays.</param>
    public RewardX3Phase(UiRect screen, UiRect rewards, Image coin)
    {
        world = screen.World;
        settings = world.Settings<RewardX3PresentationSettingsSO>().Burst;
        burst = RewardX3BurstView.Add(screen, rewards);
        impact = RewardCoinImpactFeedback.Add(coin, screen);
    }

    /// <summary>Slides down when an offer leaves room below it. Whoever shows a reward places it.</summary>
    public UiRect? Sliding { get; init; }

    /// <summary>Ends when the coin is hit.</summary>
    /// <param name="offer">What has offered it, if somebody had to.</param>
    /// <returns>What the hit does to the coin, and goes on while the rows count; null when another factor has taken over.</returns>
    public async Task<Tween?> Play(double factor, UiRect? offer, RewardRevealCoordinator rows, CancellationToken cancellation)
    {
        if (offer is not null)
            await rows.Play(collapse = Collapse(offer), cancellation);

        if (rows.IsHurried)
            return impact.Play(settings);

        Tween? hit = null;
        await rows.Play(burst.Play(factor, impact.Rect, settings).OnComplete(() => hit = impact.Play(settings)), cancellation);
        return hit;
    }

    /// <summary>Leaves no trace of what still plays. To be called before another reward is placed.</summary>
    public void Stop()
    {
        collapse?.Kill();
        burst.Stop();
        impact.Stop();
    }

    private Sequence Collapse(UiRect offer)
    {
        var sequence = world.Get<Tweens>().Sequence().Unscaled().OnEnd(() => Remove(offer));
        sequence.Insert(0, Ease(offer.Transform.ScaleTo(0, settings.ChromeCollapseDuration)));
        if (Sliding is not null)
            sequence.Insert(0, Ease(Sliding.AnchoredYTo(Sliding.AnchoredPosition.Y - SlideWay, settings.ChromeCollapseDuration)));

        return sequence;

        Tween Ease(Tween tween) => tween.WithEase(settings.ChromeCollapseEase);
    }

    /// <summary>It is whole when the next reward shows it.</summary>
    private static void Remove(UiRect offer)
    {
        if (!offer.Exists())
            return;

        offer.Object.IsActiveSelf = false;
        offer.Transform.LocalScale = Vector3.One;
    }
}
