/*
 * Plays the hit on a reward's coin. Add puts the component on the coin itself, but its sprays and
 * flash under another parent, so Play first moves these to wherever the coin is now. Play then
 * fires the haptic, sound and sprays at once and returns a sequence that covers flash, swelling
 * and shine. Stop ends a running hit, both before the next one and when the component is disabled.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>What happens to a coin when a factor flies into it: it swells, paper and coins burst out of it, and a shine runs over it.</summary>
public sealed class RewardCoinImpactFeedback : UiComponent
{
    private const float FlashSize = 380;
    private const float FlashSeconds = 0.2f;

    /// <summary>A hit can always be seen.</summary>
    private const float LeastPunch = 1.01f;

    private static readonly GlowSprite Flash = new(Color.White);

    private static readonly ParticleFlight PaperFlight = new()
    {
        SpreadDegrees = 230,
        Speed = new(500, 1900),
        Gravity = 2300,
        Size = new(16, 32),
        SpinDegrees = new(-360, 360),
        Tumbles = new(0.8f, 2.4f),
        LifeSeconds = new(0.7f, 1.4f),
    };

    /// <summary>
    /// Tumbles and LifeSeconds are taken over from PaperFlight, so changing them there changes the
    /// coins too. Static fields are initialized in the order they are written, so this one has to
    /// stay below PaperFlight.
    /// </summary>
    private static readonly ParticleFlight CoinFlight = PaperFlight with
    {
        SpreadDegrees = 150, Speed = new(900, 1700), Gravity = 3400, Size = new(52, 84), SpinDegrees = new(-90, 90), FadeStart = 0.85f,
    };

    private UiMaskedShineSweep shine = null!;
    private UiParticles paper = null!;
    private UiParticles coins = null!;
    private Image flash = null!;
    private Tween? punch;

    /// <param name="above">Paper and coins fly before all that was added to it earlier.</param>
    public static RewardCoinImpactFeedback Add(Image coin, UiRect above)
    {
        // The order of adding is the order of depth: coins at the back, paper before them, the
        // flash in front.
        var coins = AddSpray(above, Parts.Picture("coin", shadow: 0) with { Size = new Vector2(64) }, count: 14, CoinFlight);
        var paper = AddSpray(above, new BoxSprite(Color.White, radius: 3) { Size = new Vector2(20, 27) }, count: 60, PaperFlight);
        paper.Colors = Confetti.Colors;
        var flash = above.AddImage("Flash", Flash);
        flash.Rect.Size = new Vector2(FlashSize);
        flash.Object.IsActiveSelf = false;
        return coin.Object.Add(new RewardCoinImpactFeedback
        {
            shine = UiMaskedShineSweep.Add(coin.Rect, Parts.Picture("coin", shadow: 0), playsOnEnable: false),
            paper = paper,
            coins = coins,
            flash = flash,
        });
    }

    /// <returns>All but what bursts out of it, which flies on.</returns>
    public Tween Play(RewardX3BurstSettings settings)
    {
        Stop();
        HapticService.PlayPreset(HapticPresetId.RewardX3CoinImpactMedium);
        SoundService.Play(SoundPresetId.RewardX3CoinImpact);
        // Set anew on each hit, as the three don't move along with the coin.
        paper.Transform.Position = coins.Transform.Position = flash.Transform.Position = new Vector3(Rect.WorldCenter, 0);
        paper.Play();
        coins.Play();
        flash.Object.IsActiveSelf = true;
        (flash.Alpha, flash.Transform.LocalScale) = (1, new Vector3(0.6f));
        // A setting of 1 would give no swelling and is raised to 1.01; the default of 1.35 stays.
        var peak = MathF.Max(settings.ImpactPunchScale, LeastPunch);
        // With the default settings the flash fades within 0.2 seconds, while the coin swells for
        // 0.1 and is back at its size after 0.24. Starting the shine takes no time in the
        // sequence, so the pause of the same length keeps the returned tween running until the
        // shine has passed.
        return punch = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).OnEnd(Rest)
            .Append(flash.FadeTo(0, FlashSeconds).WithEase(Ease.InOutSine))
            .Join(flash.Transform.ScaleTo(1, FlashSeconds).WithEase(Ease.OutCubic))
            .Insert(0, Transform.ScaleTo(peak, settings.ImpactPunchUpDuration).WithEase(settings.ImpactPunchUpEase))
            .Insert(settings.ImpactPunchUpDuration, Transform.ScaleTo(1, settings.ImpactPunchDownDuration).WithEase(settings.ImpactPunchDownEase))
            .AppendCall(() => shine.PlayOnce(settings.ShineSweepDuration, settings.ShineSweepEase))
            .AppendPause(settings.ShineSweepDuration);
    }

    /// <summary>
    /// Clearing also removes particles still in the air, so none of an earlier hit are left.
    /// </summary>
    public void Stop()
    {
        punch?.Kill();
        shine.Stop();
        paper.Stop(clear: true);
        coins.Stop(clear: true);
    }

    protected override void OnDisabled() => Stop();

    private static UiParticles AddSpray(UiRect above, Sprite sprite, int count, ParticleFlight flight)
    {
        // The whole count leaves in one burst of 0.01 seconds. Unscaled time matches the sequence
        // in Play, so both go on while the game stands still.
        var spray = above.NewChild<UiParticles>("Spray");
        (spray.Sprites, spray.Burst, spray.Flight, spray.Duration, spray.UsesUnscaledTime) = ([sprite], count, flight, 0.01f, true);
        spray.Rect.Size = new Vector2(40);
        return spray;
    }

    /// <summary>
    /// Runs when the sequence ends: the coin is at its normal size again, and the faded flash is
    /// switched off until Play needs it.
    /// </summary>
    private void Rest()
    {
        Transform.LocalScale = Vector3.One;
        flash.Object.IsActiveSelf = false;
    }
}
