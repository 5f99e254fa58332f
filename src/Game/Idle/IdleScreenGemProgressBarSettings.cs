using Engine.Content;
using Engine.Motion;

namespace Game.Idle;

/// <summary>The diamonds on the bar that leads to the finish. One that is taken swells and shrinks. Times are in seconds.</summary>
[SettingsFile("UISettings/IdleScreenGemProgressBarSettings")]
public sealed record IdleScreenGemProgressBarSettings
{
    /// <summary>Times its own size.</summary>
    [From(0)]
    public float PeakScale { get; init; } = 1.2f;

    [From(0)]
    public float UpDuration { get; init; } = 0.08f;

    [From(0)]
    public float DownDuration { get; init; } = 0.1f;

    public Ease UpEase { get; init; } = Ease.OutQuad;

    public Ease DownEase { get; init; } = Ease.InOutQuad;

    [From(0)]
    public float HideDuration { get; init; } = 0.08f;

    public Ease HideEase { get; init; } = Ease.InQuad;

    /// <summary>What is left of a taken one, times its own size; 0 lets it vanish.</summary>
    [From(0)]
    public float TakenScale { get; init; }

    /// <summary>Those that lie closer together on the road are shown so far apart, from middle to middle.</summary>
    [From(0)]
    public float SmallestGap { get; init; }

    /// <summary>How far above the foot of the bar the way begins, for diamonds and for the whirlix.</summary>
    public float TrackAnchorYOffset { get; init; } = 21;
}
