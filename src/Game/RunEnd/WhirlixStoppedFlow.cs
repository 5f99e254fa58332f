namespace Kestrun.Whirlix;

/// <summary>Leads from the end of a run to what follows it.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    protected override void OnEnabled() => CurrentWhirlix.Instance.RunEnded += OnRunEnded;

    protected override void OnDisabled() => CurrentWhirlix.Instance.RunEnded -= OnRunEnded;

    private static void OnRunEnded(RunResult result) => GameEvents.RunEndFlowStarted.Raise();
}
