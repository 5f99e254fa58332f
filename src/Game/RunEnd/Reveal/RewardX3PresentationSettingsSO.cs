using Engine.Content;
using Engine.Motion;

namespace UI.Screens.Rewards.Presentation;

/// <summary>How rewards are shown.</summary>
[SettingsFile("UISettings/RewardX3PresentationSettings", IsOptional = true)]
public sealed record RewardX3PresentationSettingsSO
{
    public RewardX3BurstSettings Burst { get; init; } = new();

    public RewardRevealCountUpSettings CountUp { get; init; } = new();
}

public sealed record RewardRevealCountUpSettings
{
    /// <summary>Before the first row counts, in seconds.</summary>
    public float RevealStartDelay { get; init; } = 0.35f;

    /// <summary>Of one row, and of all together when they are multiplied.</summary>
    public float CountUpDuration { get; init; } = 0.6f;

    public Ease CountUpEase { get; init; } = Ease.OutExpo;
}
