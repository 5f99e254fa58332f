using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>
/// The whirlix of the world, for all that follow it without knowing who put it there. They listen here once and hear of
/// every whirlix that comes.
/// </summary>
public sealed class CurrentWhirlix
{
    private WhirlixController? controller;

    static CurrentWhirlix() => StaticState.OnReset(static () => Instance = new CurrentWhirlix());

    /// <summary>
    /// Also when another whirlix takes its place, which stands in a phase of its own, or none does.
    /// </summary>
    public event Action<WhirlixPhase>? PhaseChanged;

    /// <summary>Once a run, whatever ends it. What it earned is already saved.</summary>
    public event Action<RunResult>? RunEnded;

    /// <summary>The whirlix is ready for the next run.</summary>
    public event Action? RunReset;

    public event Action? BoostActivated;

    /// <summary>The whirlix has got onto a rail.</summary>
    public event Action? RailEntered;

    public static CurrentWhirlix Instance { get; private set; } = new();

    /// <summary>Null before the first whirlix stands on its launcher, and again once it is gone.</summary>
    public WhirlixController? Controller
    {
        get => controller.OrNull();
        internal set
        {
            if (controller is { } old)
            {
                old.PhaseChanged -= TellPhase;
                old.RunEnded -= TellEnd;
                old.RunReset -= TellReset;
                old.Boost.BoostActivated -= TellBoost;
                old.Rail.RailEntered -= TellRail;
            }

            controller = value;
            if (value is not null)
            {
                value.PhaseChanged += TellPhase;
                value.RunEnded += TellEnd;
                value.RunReset += TellReset;
                value.Boost.BoostActivated += TellBoost;
                value.Rail.RailEntered += TellRail;
            }

            TellPhase(Phase);
        }
    }

    /// <summary>Without a whirlix as for one on show.</summary>
    public WhirlixPhase Phase => Controller?.Phase ?? WhirlixPhase.Upgrade;

    private void TellPhase(WhirlixPhase phase) => PhaseChanged.Raise(phase);

    private void TellEnd(RunResult result) => RunEnded.Raise(result);

    private void TellReset() => RunReset.Raise();

    private void TellBoost() => BoostActivated.Raise();

    private void TellRail() => RailEntered.Raise();
}
