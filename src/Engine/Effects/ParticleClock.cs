/*
 * Turns rates, distance and bursts into whole particles, step by step. Start begins a round with
 * nothing owed; each Advance adds to the debt, pays its whole part and keeps the fraction.
 */
namespace Engine.Effects;

/// <summary>Counts how many particles a system owes the world.</summary>
internal sealed class ParticleClock
{
    private float time;
    private float owed;

    public bool IsRunning { get; private set; }

    public void Start()
    {
        if (IsRunning)
            return;

        (IsRunning, time, owed) = (true, 0, 0);
    }

    public void Stop() => IsRunning = false;

    /// <summary>The number of new particles in a step.</summary>
    public int Advance(ParticleSystem system, float delta, float moved, Random random)
    {
        if (!IsRunning || delta <= 0)
            return 0;

        var before = time;
        time += delta;
        owed += ((system.RateOverTime * delta) + (system.RateOverDistance * moved)) * system.Share;
        owed += BurstsBetween(system, before, time, random);
        if (time >= system.Duration)
            EndRound(system, random);

        // At 10 a second, a full share and steps of 0.016 s, the seventh step owes 1.12: it gives
        // one and keeps 0.12.
        var whole = MathF.Floor(owed);
        owed -= whole;
        return (int)whole;
    }

    private void EndRound(ParticleSystem system, Random random)
    {
        if (!system.IsLooping)
        {
            IsRunning = false;
            return;
        }

        // With rounds of 5 seconds, 5.2 becomes 0.2, and bursts within that 0.2 still come in this
        // step.
        time = system.Duration > 0 ? time % system.Duration : 0;
        owed += BurstsBetween(system, 0, time, random);
    }

    /// <summary>
    /// The end is excluded, so a burst between two steps comes once. Rounding up keeps a burst of 1
    /// alive at a share of 0.25.
    /// </summary>
    private static float BurstsBetween(ParticleSystem system, float from, float to, Random random)
    {
        var count = 0f;
        for (var i = 0; i < system.Bursts.Count; i++)
        {
            var burst = system.Bursts[i];
            if (burst.Time >= from && burst.Time < MathF.Min(to, system.Duration))
                count += MathF.Ceiling(MathF.Round(burst.Count.Pick(random)) * system.Share);
        }

        return count;
    }
}
