using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Levels;

/// <summary>The level number that players read. It grows with every win, also when the levels begin again from the first.</summary>
public interface IIdleVisualLevelCounter
{
    int Current { get; }

    void Increment();

    /// <summary>For test tools, which also lead back.</summary>
    void Decrement();
}

/// <param name="saved">What was counted so far; nothing for players who came here before that.</param>
public sealed class IdleVisualLevelCounter([Inject("IdleVisualLevel")] GenericParameter<int> saved, ISpinnerFunnelService funnel)
    : IIdleVisualLevelCounter
{
    /// <summary>Earlier versions counted here.</summary>
    public const string FormerKey = "idle_screen_visual_level_counter";

    public int Current
    {
        get
        {
            if (SaveStore.HasKey(FormerKey))
                TakeOver();

            return Math.Max(saved.Value, funnel.GetCurrentFunnelLevel());
        }
    }

    public void Increment() => Set(Current + 1);

    public void Decrement() => Set(Current - 1);

    private void TakeOver()
    {
        Set(Math.Max(saved.Value, SaveStore.LoadOrNew<int>(FormerKey)));
        SaveStore.DeleteKey(FormerKey);
    }

    private void Set(int level)
    {
        saved.Value = level;
        SaveStore.SaveParameters();
    }
}
