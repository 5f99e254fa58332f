using System.Text;
using Engine.Content;
using Engine.Motion;

namespace Game.Idle;

/// <summary>How the parts of the idle screen come, go and look. Times are in seconds.</summary>
[SettingsFile("UISettings/IdleScreenSettings")]
public sealed record IdleScreenSettings
{
    /// <summary>The offers, the meter of the launcher and the figures of a run: each fades in when its turn comes.</summary>
    [From(0)]
    public float StateFadeDuration { get; init; } = 0.3f;

    public Ease StateFadeEase { get; init; } = Ease.InOutCubic;

    /// <summary>The figures of a run fade away at its end.</summary>
    [From(0)]
    public float IngameRunEndFadeDuration { get; init; } = 0.2f;

    /// <summary>Also of the offers when they make room for a new part.</summary>
    public Ease IngameRunEndFadeEase { get; init; } = Ease.OutQuad;

    /// <summary>The hint below the launcher makes way while the player presses.</summary>
    [From(0)]
    public float TapToStartFadeDuration { get; init; } = 0.3f;

    public Ease TapToStartFadeEase { get; init; } = Ease.OutQuad;

    /// <summary>It beats as long as it shows: how large it gets, times its own size.</summary>
    [From(0)]
    public float TapToStartBeatScale { get; init; } = 1.1f;

    /// <summary>Each way.</summary>
    [From(0)]
    public float TapToStartBeatDuration { get; init; } = 1;

    /// <summary>A run is only given up by a second press of its button.</summary>
    public bool AsksBeforeRestart { get; init; }

    /// <summary>At the foot of the bar that leads to the finish. {0} is the number.</summary>
    public CompositeFormat RoadProgressPercentFormat { get; init; } = CompositeFormat.Parse("%{0:0}");

    /// <summary>The boost button beats while it can be pressed.</summary>
    [From(0)]
    public float BoostBeatScale { get; init; } = 1.1f;

    /// <summary>Each way.</summary>
    [From(0)]
    public float BoostBeatDuration { get; init; } = 1;

    /// <summary>How strongly it shows once there is no boost left: 1 as before, 0 not at all.</summary>
    [From(0, to: 1)]
    public float UnavailableAlpha { get; init; } = 0.5f;

    /// <summary>How strongly the stick soon shows under a finger that holds it, since it lies on the road: 1 as at first, 0 not at all.</summary>
    [From(0, to: 1)]
    public float HeldStickAlpha { get; init; } = 1;

    /// <summary>The same for players who have steered before.</summary>
    [From(0, to: 1)]
    public float KnownStickAlpha { get; init; } = 1;
}
