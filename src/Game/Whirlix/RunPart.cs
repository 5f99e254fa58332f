using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// What takes part in a run and remembers something of it. The controller tells all parts where a run begins and ends and
/// what the whirlix touches, so that nothing of a run reaches the next.
/// </summary>
public abstract class RunPart
{
    /// <summary>Forgets the last run. The launcher takes the whirlix back.</summary>
    public virtual void Reset()
    {
    }

    /// <summary>The launcher has just pushed the body. All parts have been reset since the last run.</summary>
    public virtual void BeginRun(in RunStart run)
    {
    }

    /// <param name="end">After a win the whirlix rolls on.</param>
    public virtual void EndRun(WhirlixPhase end)
    {
    }

    /// <summary>Called after the simulation, while something moves the whirlix.</summary>
    public virtual void ContactBegan(in Contact contact)
    {
    }

    /// <inheritdoc cref="ContactBegan"/>
    public virtual void ContactStayed(in Contact contact)
    {
    }
}

/// <param name="Direction">Of the launch, of length 1.</param>
/// <param name="Stats">Null on levels without.</param>
public readonly record struct RunStart(Vector3 Direction, WhirlixStatsSO? Stats, int SpinnerLevel);
