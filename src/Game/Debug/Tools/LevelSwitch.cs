using Game.Levels;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>Takes a developer to the next level, without a win, or back to the one before.</summary>
public sealed class LevelSwitch(
    LevelAdvanceCoordinator levels,
    ILevelDatabaseProvider database,
    ILevelRunCompletionProvider completion,
    IIdleVisualLevelCounter shownLevel,
    FileReloader reloader)
{
    public void GoToNext() => reloader.GoTo(database.GetNextLevelInGroup(), () =>
    {
        completion.MarkCompleted();
        levels.AdvanceNow(ScreenType.Idle);
    });

    public void GoToPrevious() => reloader.GoTo(database.GetPreviousLevelInGroup(), () =>
    {
        if (levels.RetreatNow(ScreenType.Idle))
            shownLevel.Decrement();
    });
}
