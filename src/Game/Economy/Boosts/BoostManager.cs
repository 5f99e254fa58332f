using Boosters;
using QuarletSDK.ParameterSystem;
using Scriptables;
using Tickwell;

namespace Game.Economy;

/// <summary>Multiplies what runs earn while boosts last. Each is a countdown named after its type, which goes on while the game is closed.</summary>
public sealed class BoostManager : IDisposable
{
    /// <summary>Those that players can get, in the order of lists. A countdown of any other type counts for nothing.</summary>
    public static readonly BoostType[] Offered = [BoostType.ProfitX2, BoostType.ProfitX5, BoostType.IncomeBoost];

    private const double SecondsBetweenLooks = 1;

    private readonly GameWorld world;
    private readonly GameSetttingsSO settings;
    private readonly GenericParameter<float> reported;
    private readonly CancellationTokenSource end = new();
    private float told;

    /// <param name="reported">The game's value "totalProfitBoost", for all who know it by its name.</param>
    public BoostManager(GameWorld world, GameSetttingsSO settings, GenericParameter<float> reported)
    {
        (this.world, this.settings, this.reported) = (world, settings, reported);
        KeepTime().Forget("The end of boosts");
    }

    /// <summary>Boosts that last together multiply each other; 1 without any.</summary>
    public float TotalMutiplier
    {
        get
        {
            var total = 1f;
            foreach (var type in Offered)
            {
                if (TryGetRemaining(type, out _))
                    total *= FactorOf(type);
            }

            return total;
        }
    }

    public bool TryGetRemaining(BoostType type, out TimeSpan remaining)
    {
        var watch = FindRunning(type);
        remaining = watch?.RemainingTime() ?? TimeSpan.Zero;
        return watch is not null;
    }

    /// <summary>Of the time that a boost had when it was started: 1 to 0.</summary>
    public float RemainingShareOf(BoostType type) =>
        FindRunning(type) is { } watch ? (float)(watch.RemainingTime().TotalMilliseconds / Math.Max(1, watch.EndDate - watch.CreationDate)) : 0;

    public float FactorOf(BoostType type) => type switch
    {
        BoostType.ProfitX2 => 2,
        BoostType.ProfitX5 => 5,
        BoostType.IncomeBoost => settings.GetIncomeBoostSettings().Multiplier,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Nobody can get this boost."),
    };

    /// <summary>Starts its time afresh; it never adds to what is left.</summary>
    public void Start(BoostType type, TimeSpan duration)
    {
        if (!Offered.Contains(type))
            throw new ArgumentOutOfRangeException(nameof(type), type, "Nobody can get this boost.");

        Stopwatch.Create(NameOf(type), duration);
        Look();
    }

    public void Extend(BoostType type, TimeSpan duration)
    {
        TryGetRemaining(type, out var remaining);
        Start(type, remaining + duration);
    }

    public void Dispose() => end.Cancel();

    private static string NameOf(BoostType type) => Enum.GetName(type) ?? "";

    private static Watch? FindRunning(BoostType type) =>
        Stopwatch.IsInitialized && Stopwatch.TryGet(NameOf(type), out var watch) && !watch.IsExpired() ? watch : null;

    private async Task KeepTime()
    {
        await world.Tasks.Until(static () => Stopwatch.IsInitialized, end.Token);
        while (true)
        {
            Look();
            await world.Tasks.Delay(SecondsBetweenLooks, ClockKind.Real, end.Token);
        }
    }

    /// <summary>Tells when a boost has begun or ended.</summary>
    private void Look()
    {
        var total = TotalMutiplier;
        if (total == told)
            return;

        told = reported.Value = total;
        GameEvents.BoostMultiplierChanged.Raise(total);
    }
}
