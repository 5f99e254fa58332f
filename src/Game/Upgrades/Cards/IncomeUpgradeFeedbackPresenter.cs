/*
 * Plays the scene of a milestone on the income card and keeps the old multiplier on show until its
 * climax. ShowMilestone sets the flag IsHoldingBack, puts the old value back and starts the
 * sequence from Gather. If that completes, Reveal clears the flag, raises Revealed so that the
 * card can write the new value, and sets off badge, confetti, haptics and sound. Rest follows
 * however the sequence ends and puts the card straight.
 */
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using QL.Haptic;
using QL.Sound;

namespace Game.Upgrades;

/// <summary>At every fifth level the income card gathers itself, springs back, and only then shows the greater multiplier.</summary>
public sealed class IncomeUpgradeFeedbackPresenter : UiComponent
{
    /// <summary>Smaller steps can't be read on the card.</summary>
    private const float LeastRise = 0.0001f;

    private UiParticles confetti = null!;
    private Sequence? motion;

    /// <summary>The new multiplier may be shown.</summary>
    public event Action? Revealed;

    [Inject]
    public ILevelSettingsProvider LevelSettings { get; set; } = null!;

    [Inject]
    public IncomeUpgradeFeedbackSettingsSO Settings { get; set; } = null!;

    public required UpgradeCard Card { get; init; }

    /// <summary>The card still shows the multiplier of before.</summary>
    public bool IsHoldingBack { get; private set; }

    /// <summary>Does nothing for a level that is no milestone, or doesn't raise the multiplier.</summary>
    public void ShowMilestone(int level)
    {
        // For level 10 the multipliers at 9 and 10 are compared, so a milestone at which the
        // multiplier stays the same passes without a scene.
        var before = LevelSettings.IncomeMultiplierAt(level - 1);
        if (level % UpgradeCardFeedback.LevelsPerMilestone != 0 || LevelSettings.IncomeMultiplierAt(level) <= before + LeastRise)
            return;

        // The kill must come before the flag is set, since it runs Rest of the previous scene,
        // which clears the flag.
        motion?.Kill();
        IsHoldingBack = true;
        // The purchase may already have refreshed the card with the new value, so the old one is
        // written over it.
        Card.ShowValue(IncomeFormulas.FormatMultiplier(before));
        motion = Gather().OnComplete(Reveal).OnEnd(Rest);
    }

    protected override void OnCreated()
    {
        confetti = Rect.NewChild<UiParticles>("Confetti");
        confetti.Rect.Around(UpgradeCard.Width / 2, 60, UpgradeCard.Width * 0.7f, 20);
        confetti.Sprites = [new BoxSprite(Color.White, radius: 2) { Size = new Vector2(14, 22) }];
        (confetti.Colors, confetti.Burst) = (Confetti.Colors, 36);
        confetti.Flight = new ParticleFlight { SpreadDegrees = 80, Speed = new(450, 1000), Size = new(10, 18), LifeSeconds = new(0.8f, 1.5f) };
    }

    /// <summary>
    /// This leads to Rest but not to Reveal: there is no confetti or sound, and the new value waits
    /// for the next refresh of the card.
    /// </summary>
    protected override void OnDisabled() => motion?.Kill();

    private Sequence Gather()
    {
        var (gather, restore) = (Settings.Anticipation, Settings.Restore);
        var shake = Transform.ShakeRotation(
            gather.Duration,
            new Vector3(0, 0, gather.RotationShakeStrength),
            gather.RotationVibrato,
            gather.UseRotationRandomness ? gather.RotationRandomness : 0);
        // Shaking and shrinking run side by side, then the card springs back. With the default
        // settings that is 0.35 s and 0.12 s, so the reveal comes after 0.47 s.
        return World.Get<Tweens>().Sequence().LinkedTo(Object)
            .Append(shake)
            .Join(Transform.ScaleTo(gather.ShrinkScale, gather.Duration).WithEase(gather.ShrinkEase))
            .Append(Transform.ScaleTo(1, restore.Duration).WithEase(restore.Ease, restore.Overshoot));
    }

    private void Reveal()
    {
        // Cleared before the event, because the card's refresh answers it and leaves the value
        // alone while the flag is set.
        IsHoldingBack = false;
        Revealed?.Invoke();
        var (badge, settings) = (Card.Value.Transform, Settings.MultiplierBadge);
        // This sequence isn't kept in motion, so a kill there doesn't stop the badge.
        World.Get<Tweens>().Sequence().LinkedTo(Object)
            .Append(badge.ScaleTo(settings.PeakScale, settings.UpDuration).WithEase(settings.Ease))
            .Append(badge.ScaleTo(1, settings.DownDuration).WithEase(settings.Ease));
        confetti.Play();
        HapticService.PlayPreset(HapticPresetId.IncomeUpgradeImpactMedium);
        SoundService.Play(SoundPresetId.IncomeUpgradeImpact);
    }

    private void Rest()
    {
        // A scene cut short never reached Reveal. Without this the card would go on withholding
        // its value, and it could stay shrunken or tilted.
        IsHoldingBack = false;
        (Transform.LocalScale, Transform.LocalRotation) = (Vector3.One, Quaternion.Identity);
    }
}
