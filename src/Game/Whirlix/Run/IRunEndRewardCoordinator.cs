namespace Kestrun.Whirlix;

/// <summary>Settles a run as soon as it has ended.</summary>
public interface IRunEndRewardCoordinator
{
    /// <summary>Completes the result, from what the whirlix knows of its run.</summary>
    RunResult OnRunEnded(RunResult run);

    /// <summary>Gives the player what the run has earned, and saves it.</summary>
    void CreditRewards(RunResult result);
}
