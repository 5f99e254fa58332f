using Game.Levels;
using GameData;
using Kestrun.Whirlix;

namespace Scriptables;

/// <summary>Something that counts within a level, and so begins anew with the next one.</summary>
public interface INewLevelReset
{
    void ResetForNewLevel();
}

/// <summary>
/// Moves the player to another level: at a win the move is made at once, so that nothing is lost if the player leaves then;
/// the world follows when the player goes on.
/// </summary>
public sealed class LevelAdvanceCoordinator(
    ILevelDatabaseProvider levels,
    ISpinnerFunnelService funnel,
    ILevelAbEnvironmentResolver environments,
    LevelVariants variants,
    GameSetttingsSO settings,
    IEnumerable<INewLevelReset> resets,
    GameWorld? world = null)
{
    private bool isRequested;
    private LevelData? pendingRetreat;

    /// <summary>The move of a win is made, its world is not there yet.</summary>
    public bool IsPrepared { get; private set; }

    /// <summary>A win leads back to the first one.</summary>
    public bool IsAtLastLevel => funnel.IsAtLastFunnelLevel();

    /// <summary>Makes the move after a win, once however often it is called. False when there is no other level.</summary>
    public bool TryBeginAdvance()
    {
        if (IsPrepared)
            return true;

        if (isRequested || OtherThanCurrent(levels.GetNextLevelInGroup()) is not { } next)
            return false;

        // The new level has its own coins, and its turn only comes with its world.
        GameEvents.MoneyDisplayHeld.Raise(true);
        MoveTo(next, Advance);
        return IsPrepared = true;
    }

    /// <summary>Asks for the world of the new level. Without one it only leaves the result for another screen.</summary>
    /// <returns>Whether the world is on its way.</returns>
    public bool CommitAdvance(ScreenType otherwise)
    {
        if (IsPrepared)
            return Request();

        LeaveResult(otherwise);
        return false;
    }

    /// <summary>To the next level at once, for test tools.</summary>
    public bool AdvanceNow(ScreenType otherwise)
    {
        TryBeginAdvance();
        return CommitAdvance(otherwise);
    }

    /// <summary>To the level before, for test tools.</summary>
    public bool RetreatNow(ScreenType otherwise)
    {
        if (isRequested)
            return false;

        if (OtherThanCurrent(levels.GetPreviousLevelInGroup()) is not { } previous)
        {
            LeaveResult(otherwise);
            return false;
        }

        pendingRetreat = previous;
        return Request();
    }

    /// <summary>Called when the screen is covered: moves back, if that was asked for.</summary>
    public void ApplyPendingAdvance()
    {
        if (pendingRetreat is not { } target)
            return;

        pendingRetreat = null;
        MoveTo(target, Retreat);
    }

    /// <summary>Called when the world stands, or has failed to.</summary>
    public void ResetAdvanceState()
    {
        (IsPrepared, isRequested, pendingRetreat) = (false, false, null);
        GameEvents.MoneyDisplayHeld.Raise(false);
    }

    private static void LeaveResult(ScreenType next)
    {
        GameEvents.CloseScreen.Raise(ScreenType.LevelCompleteScreen);
        GameEvents.OpenScreen.Raise(next);
    }

    /// <summary>The place in a test of landscapes moves first, since it may be that of the level.</summary>
    private void Advance()
    {
        environments.AdvanceSlot();
        funnel.AdvanceFunnelLevel();
    }

    private void Retreat()
    {
        environments.RetreatSlot();
        funnel.RetreatFunnelLevel();
    }

    private LevelData? OtherThanCurrent(LevelData? level) => level == levels.GetCurrentLevelData() ? null : level;

    private bool Request()
    {
        if (isRequested)
            return false;

        isRequested = true;
        if (GameEvents.LevelAdvanceRequested is not null)
        {
            GameEvents.LevelAdvanceRequested.Raise();
            return true;
        }

        // Nobody shows levels, as in a tool: the move itself still counts.
        ApplyPendingAdvance();
        ResetAdvanceState();
        return true;
    }

    private void MoveTo(LevelData target, Action moveFunnel)
    {
        if (settings.IsLevelTestLoopForced)
        {
            target = levels.GetCurrentLevelData()!;
        }
        else
        {
            levels.SaveCurrentLevelProgress();
            variants.Renew();
            moveFunnel();
        }

        if (world?.Find<LevelVisit>()?.IsOwnLevel(funnel.GetCurrentFunnelLevel()) != true)
            levels.ResetLevel(funnel.GetCurrentFunnelLevel());

        levels.ApplyCurrentLevelData(target, skipSave: true);
        levels.CommitLevelAdvance();
        foreach (var each in resets)
            each.ResetForNewLevel();
    }
}
