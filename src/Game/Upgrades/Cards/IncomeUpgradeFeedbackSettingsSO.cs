using Engine.Content;
using Engine.Motion;

namespace Game.Upgrades;

/// <summary>The card gathers itself: it shrinks and shakes.</summary>
public sealed record IncomeUpgradeAnticipationSettings
{
    public float Duration { get; init; } = 0.35f;

    /// <summary>In degrees.</summary>
    public float RotationShakeStrength { get; init; } = 8;

    /// <summary>How often it swings.</summary>
    public int RotationVibrato { get; init; } = 12;

    public bool UseRotationRandomness { get; init; }

    /// <summary>In degrees; see <see cref="Tweens.Shake"/>.</summary>
    public float RotationRandomness { get; init; } = 90;

    public float ShrinkScale { get; init; } = 0.88f;

    public Ease ShrinkEase { get; init; } = Ease.InOutQuad;
}

/// <summary>It springs back.</summary>
public sealed record IncomeUpgradeRestoreSettings
{
    public float Duration { get; init; } = 0.12f;

    public Ease Ease { get; init; } = Ease.OutBack;

    public float Overshoot { get; init; } = 1.7f;
}

/// <summary>The new multiplier swells.</summary>
public sealed record IncomeUpgradeMultiplierBadgeSettings
{
    public float PeakScale { get; init; } = 1.08f;

    public float UpDuration { get; init; } = 0.08f;

    public float DownDuration { get; init; } = 0.1f;

    public Ease Ease { get; init; } = Ease.OutQuad;
}

/// <summary>How the income card shows every fifth level.</summary>
[SettingsFile("UISettings/IncomeUpgradeFeedbackSettings", IsOptional = true)]
public sealed record IncomeUpgradeFeedbackSettingsSO
{
    public IncomeUpgradeAnticipationSettings Anticipation { get; init; } = new();

    public IncomeUpgradeRestoreSettings Restore { get; init; } = new();

    public IncomeUpgradeMultiplierBadgeSettings MultiplierBadge { get; init; } = new();

    /// <summary>Lets the card's name fade when a wrench doubles the factor, as on the other cards.</summary>
    public bool FadeConditionLabelOnMilestone { get; init; }
}
