using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>The level number that players read. It grows with every win, also when the levels begin again from the first.</summary>
public interface IIdleVisualLevelCounter
{
    int Current { get; }

    void Increment();
}

/// <param name="saved">What was counted so far; nothing for players who came here before that.</param>
public sealed class IdleVisualLevelCounter(GenericParameter<int> saved, ISpinnerFunnelService funnel) : IIdleVisualLevelCounter
{
    public int Current => Math.Max(saved.Value, funnel.GetCurrentFunnelLevel());

    public void Increment()
    {
        saved.Value = Current + 1;
        SaveStore.SaveParameters();
    }
}
