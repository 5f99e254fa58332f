using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Hails a win at the finish already, before its result shows.</summary>
public sealed class WinConfetti : Component
{
    public required Confetti Confetti { get; init; }

    protected override void OnEnabled() => CurrentWhirlix.Instance.RunEnded += OnRunEnded;

    protected override void OnDisabled() => CurrentWhirlix.Instance.RunEnded -= OnRunEnded;

    private void OnRunEnded(RunResult run)
    {
        if (run.HasWon)
            Confetti.Play();
    }
}
