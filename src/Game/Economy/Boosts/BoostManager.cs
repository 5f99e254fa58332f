using Boosters;
using QuarletSDK.ParameterSystem;
using Scriptables;
using Tickwell;

namespace Game.Economy;

/// <summary>Multiplies what runs earn while boosts last. Each is a countdown named after its type, which goes on while the game is closed.</summary>
public sealed class BoostManager : IDisposable
{
    private const double SecondsBetweenLooks = 1;

    /// <summary>Buttons ask in every frame, and the runtime forgets its own list with each garbage collection.</summary>
    private static readonly Dictionary<BoostType, string> Names =
        Enum.GetValues<BoostType>().ToDictionary(static type => type, static type => type.ToString());

    private readonly GameWorld world;
    private readonly TimedBoostsSO boosts;
    private readonly GameSetttingsSO settings;
    private readonly GenericParameter<float> reported;
    private readonly IAutoCoinX3Service tripleCoins;
    private readonly CancellationTokenSource end = new();
    private float told;

    /// <param name="reported">For all who know it by its name.</param>
    public BoostManager(
        GameWorld world,
        TimedBoostsSO boosts,
        GameSetttingsSO settings,
        [Inject("totalProfitBoost")] GenericParameter<float> reported,
        IAutoCoinX3Service tripleCoins)
    {
        (this.world, this.boosts, this.settings) = (world, boosts, settings);
        (this.reported, this.tripleCoins) = (reported, tripleCoins);
        KeepTime().Forget("The end of boosts");
    }

    /// <summary>Boosts that run at the same time multiply each other; 1 without any.</summary>
    public float TotalMutiplier
    {
        get
        {
            var total = 1f;
            // Buttons ask in every frame, and going through a list of this kind with foreach makes garbage.
            for (var i = 0; i < boosts.ActiveBoosts.Count; i++)
            {
                if (boosts.ActiveBoosts[i].Type is var type && TryGetRemaining(type, out _))
                    total *= FactorOf(type);
            }

            return total;
        }
    }

    /// <summary>The same with coins that count threefold: what a run's coins come to in the end.</summary>
    public float CoinFactor => TotalMutiplier * (tripleCoins.IsActive ? AutoCoinX3Service.Factor : 1);

    /// <summary>Of its countdown.</summary>
    public static string NameOf(BoostType type) => Names.GetValueOrDefault(type, "");

    /// <summary>Null for a boost that players can't have.</summary>
    public BoostItem? GetBoost(BoostType type)
    {
        for (var i = 0; i < boosts.ActiveBoosts.Count; i++)
        {
            if (boosts.ActiveBoosts[i] is var boost && boost.Type == type)
                return boost;
        }

        return null;
    }

    /// <param name="remaining">The largest of all times for a boost that never ends.</param>
    public bool TryGetRemaining(BoostType type, out TimeSpan remaining)
    {
        remaining = FindRunning(type)?.RemainingTime() ?? (GetBoost(type) is { Infinite: true } ? TimeSpan.MaxValue : TimeSpan.Zero);
        return remaining > TimeSpan.Zero;
    }

    /// <summary>Of the time that a boost had when it was started: 1 to 0.</summary>
    public float RemainingShareOf(BoostType type) =>
        FindRunning(type) is { } watch ? (float)(watch.RemainingTime().TotalMilliseconds / Math.Max(1, watch.EndDate - watch.CreationDate)) : 0;

    public float FactorOf(BoostType type) => type switch
    {
        BoostType.ProfitX2 or BoostType.ForeverX2 => 2,
        BoostType.ProfitX5 => 5,
        BoostType.IncomeBoost => settings.GetIncomeBoostSettings().Multiplier,
        BoostType.ClubBoost => 1,
        BoostType.GeneratorBoost => GameEvents.GetUpgradeFactorProduct(),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such boost."),
    };

    /// <summary>Starts its time afresh; it never adds to what is left.</summary>
    public void Start(BoostType type, TimeSpan duration)
    {
        if (GetBoost(type) is null)
            throw new ArgumentOutOfRangeException(nameof(type), type, "Nobody can get this boost.");

        Stopwatch.Create(NameOf(type), duration);
        Look();
    }

    public void Extend(BoostType type, TimeSpan duration) => Start(type, duration + (FindRunning(type)?.RemainingTime() ?? TimeSpan.Zero));

    public void Dispose() => end.Cancel();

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
        var total = CoinFactor;
        if (total == told)
            return;

        (told, reported.Value) = (total, TotalMutiplier);
        GameEvents.IncomeBoostMultiplier = TryGetRemaining(BoostType.IncomeBoost, out _) ? FactorOf(BoostType.IncomeBoost) : 1;
        GameEvents.BoostMultiplierChanged.Raise(total);
    }
}
