using System.Text;
using Engine.Content;
using Kestrun.Whirlix;

namespace Game.RunEnd;

/// <summary>When the result of a run comes, and what follows it.</summary>
[SettingsFile("UISettings/StoppedFlowSettings")]
public sealed record StoppedFlowSettings
{
    /// <summary>From the end of the run to its result.</summary>
    public float PopupDelaySeconds { get; init; } = 2.5f;

    /// <summary>The same after a fall into a chasm, where soon nothing moves any more. Without a number it takes as long as elsewhere.</summary>
    [From(0)]
    public float? PopupDelayAfterFallSeconds { get; init; }

    /// <summary>So much later after the last level: that win is the game's.</summary>
    [From(0)]
    public float ExtraSecondsForWonGame { get; init; }

    /// <summary>So long after the end any press opens the result at once, but never after a win. Without a number the player always waits.</summary>
    public float? PressOpensAfterSeconds { get; init; }

    /// <summary>What the run has earned, until then.</summary>
    public CompositeFormat RunEarnedCurrencyFormat { get; init; } = CompositeFormat.Parse("+{0}");

    /// <summary>It counts up for so long, but never longer than the player has to wait. With 0 it stands there at once.</summary>
    [From(0)]
    public float RunEarnedCountSeconds { get; init; }

    /// <summary>Opens when the whirlix is back on its launcher.</summary>
    public ScreenType ReturnScreenAfterStopped { get; init; } = ScreenType.Idle;

    /// <summary>When the result comes by itself.</summary>
    public float GetWait(RunResult run) => run.Fail is { IsIntoChasm: true }
        ? PopupDelayAfterFallSeconds ?? PopupDelaySeconds
        : PopupDelaySeconds + (run.HasWonGame ? ExtraSecondsForWonGame : 0);

    /// <summary>No result comes before.</summary>
    public float GetShortestWait() => MathF.Min(PressOpensAfterSeconds ?? PopupDelaySeconds, PopupDelaySeconds);
}
