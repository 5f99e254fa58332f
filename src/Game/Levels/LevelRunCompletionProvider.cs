using BrenvicV3;
using Scriptables;

namespace Game.Levels;

/// <summary>Remembers which levels the player has won since they were last begun.</summary>
public interface ILevelRunCompletionProvider : ILevelRecord
{
    bool IsLevelCompleted(int levelId);

    /// <summary>Counts the win of the level that is played.</summary>
    void MarkCompleted();
}

public sealed class LevelRunCompletionProvider(ISpinnerFunnelService funnel, IIdleVisualLevelCounter shownLevel)
    : ILevelRunCompletionProvider
{
    public bool IsLevelCompleted(int levelId) => SaveStore.HasKey(KeyOf(levelId)) && SaveStore.Load<bool>(KeyOf(levelId));

    public void MarkCompleted()
    {
        SaveStore.Save(KeyOf(funnel.GetCurrentFunnelLevel()), true);
        BrenvicAPI.TrackEvent("levelComp");
        shownLevel.Increment();
        GameEvents.LevelCompleted.Raise();
    }

    public void ClearLevel(int level, string key) => SaveStore.DeleteKey(KeyOf(level));

    private static string KeyOf(int levelId) => string.Create(CultureInfo.InvariantCulture, $"{levelId}_RunComplete");
}
