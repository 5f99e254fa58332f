using BrenvicV3;
using Kestrun.Whirlix;
using OstrandSDK;
using QuarletSDK.ParameterSystem;
using SpinnerEnergySystem.Configs;
using SpinnerEnergySystem.EnergyAb;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>
/// From some level on, each launch costs one energy. What is missing comes back one by one, whether the game runs or not, by a clock that
/// players can't turn.
/// </summary>
public sealed partial class SpinnerEnergyManager : ILaunchEnergy, IDisposable
{
    private const string SaveKey = "EnergyData_v2";
    private const double SecondsBetweenLooks = 1;

    /// <summary>The player sees the launcher spring back and the energy refuse, and only then what to do about it.</summary>
    private const double SecondsToScreen = 0.45;

    /// <summary>Anything less is a rounding error.</summary>
    private const double Least = 0.000001;

    /// <summary>Nobody buys so much; it can only be damaged data.</summary>
    private const double Most = 1e7;

    private readonly GameWorld world;
    private readonly SpinnerEnergySystemConfig config;
    private readonly IEnergyAbVariantResolver rules;
    private readonly GenericParameter<int> reachedLevel;
    private readonly CancellationTokenSource end = new();

    /// <summary>How many the player has; the last one may be partly used.</summary>
    private double stored;
    private TimeSpan timeToNext;
    private DateTime lastLook;
    private bool isActivated;
    private bool isLoaded;

    public SpinnerEnergyManager(
        GameWorld world,
        SpinnerEnergySystemConfig config,
        IEnergyAbVariantResolver rules,
        [Inject("ReachedMaxLevelID")] GenericParameter<int> reachedLevel)
    {
        (this.world, this.config, this.rules, this.reachedLevel) = (world, config, rules, reachedLevel);
        GameEvents.GetEnergy += GetEnergy;
        GameEvents.SaveDataCleared += Load;
        GameEvents.AddDebugEnergyTimeListener(UseUp);
        reachedLevel.Changed += Activate;
        KeepTime().Forget("The return of energy");
    }

    /// <summary>Time has given some back.</summary>
    public event Action? EnergyReturned;

    /// <summary>The player has pulled the launcher, but there is no energy.</summary>
    public event Action? LaunchRefused;

    /// <summary>Launches cost energy.</summary>
    public bool IsActive => isLoaded && config.IsEnabled && rules.IsActivationLevelReached(reachedLevel.Value);

    /// <summary>Also while launches cost nothing.</summary>
    public bool HasEnergyForLaunch => !IsActive || CurrentSegments > 0;

    /// <summary>They do since the level that the player has reached, and no longer.</summary>
    public bool IsNew => IsActive && !rules.IsActivationLevelReached(reachedLevel.Value - 1);

    /// <summary>Bought energy may go beyond <see cref="MaxSegments"/>.</summary>
    public int CurrentSegments => stored <= Least ? 0 : (int)MathF.Ceiling((float)stored);

    public int MaxSegments => rules.MaxSegments;

    public bool HasMissingSegments => CurrentSegments < MaxSegments;

    /// <summary>Until the next one is back, rounded up to whole seconds. Null when none is missing.</summary>
    public TimeSpan? TimeToNext => HasMissingSegments ? TimeSpan.FromSeconds(Math.Ceiling(RegenRemainingSeconds)) : null;

    public bool IsEnergyScreenPending { get; private set; }

    /// <summary>A clock that was set back counts from its new time on.</summary>
    private TimeSpan SinceLastLook => TimeSpan.FromTicks(Math.Max(0, (Ostrand.GetTime() - lastLook).Ticks));

    /// <summary>For displays: energy that still flies there counts when it lands.</summary>
    public EnergyStatus StatusWithout(IncomingRewards incoming) => new(
        IsActive,
        Math.Max(0, CurrentSegments - (int)Math.Ceiling(incoming.AmountOf(RewardType.Energy))),
        MaxSegments,
        (int?)TimeToNext?.TotalSeconds,
        IsOut: !HasEnergyForLaunch);

    public void Dispose()
    {
        end.Cancel();
        GameEvents.GetEnergy -= GetEnergy;
        GameEvents.SaveDataCleared -= Load;
        GameEvents.RemoveDebugEnergyTimeListener(UseUp);
        reachedLevel.Changed -= Activate;
    }

    public bool TryConsumeLaunch()
    {
        if (!IsActive)
            return true;

        Look();
        if (!HasEnergyForLaunch)
            return false;

        Store(stored - 1);
        if (HasEnergyForLaunch)
            return true;

        BrenvicAPI.TrackEvent("outOfEnergy");
        OutOfEnergy.Raise();

        return true;
    }

    /// <summary>As soon as nothing else is on the idle screen.</summary>
    public void ShowEnergyScreenIfEmpty()
    {
        if (HasEnergyForLaunch || IsEnergyScreenPending)
            return;

        LaunchRefused.Raise();
        ShowEnergyScreen().Forget("The energy screen");
    }

    /// <summary>What players pay for, they get in full.</summary>
    public void GrantPurchasedSegments(int segments)
    {
        // What is due comes first, or it would find the store full.
        Look();
        Store(stored + Math.Max(0, segments));
    }

    /// <summary>A present only fills up what is missing.</summary>
    public void AddSegments(int segments) => Store(Math.Max(stored, Math.Min(stored + segments, MaxSegments)));

    /// <inheritdoc cref="AddSegments"/>
    public void AddSegment() => AddSegments(1);

    public void RefillToFull() => Store(Math.Max(stored, MaxSegments));

    public void ResetToZero()
    {
        Store(0);
        OutOfEnergy.Raise();
    }

    private double GetEnergy() => CurrentSegments;

    private async Task KeepTime()
    {
        await world.Tasks.Until(static () => Ostrand.IsInitialized, end.Token);
        Load();
        while (true)
        {
            await world.Tasks.Delay(
                HasMissingSegments ? Math.Min(RegenRemainingSeconds, SecondsBetweenLooks) : SecondsBetweenLooks, ClockKind.Real, end.Token);
            Look();
        }
    }

    private void Load()
    {
        if (!Ostrand.IsInitialized)
            return;

        var data = SaveStore.LoadOrNew<SpinnerEnergyData>(SaveKey);
        isActivated = data.IsActivated;
        if (data.LastOnlineTime == default)
            (stored, timeToNext, lastLook) = (MaxSegments, rules.RegenDuration, Ostrand.GetTime());
        else
            (stored, timeToNext, lastLook) = (CountOf(data), TimeToNextOf(data), data.LastOnlineTime);

        isLoaded = true;
        Look();
        Activate();
        EnergyChanged.Raise(RemainingSeconds);
    }

    private double CountOf(SpinnerEnergyData data)
    {
        // The unit may be another now.
        var count = data.Stored / (data.PerSegmentSeconds > 0 ? data.PerSegmentSeconds : config.PerSegmentSeconds);
        return count is >= 0 and <= Most ? count : MaxSegments;
    }

    private TimeSpan TimeToNextOf(SpinnerEnergyData data) =>
        data.SecondsToNext > 0 && data.SecondsToNext < RegenDurationSeconds
            ? TimeSpan.FromSeconds(data.SecondsToNext)
            : rules.RegenDuration;

    /// <summary>Gives back what is due since the last look, however long ago that was. A clock that was set back gives and takes nothing.</summary>
    private void Look()
    {
        var (now, before, period, passed) = (Ostrand.GetTime(), lastLook, rules.RegenDuration, SinceLastLook);
        lastLook = now;
        // A new day rounds up.
        var due = now.Date > before.Date ? CurrentSegments : stored;
        if (HasMissingSegments)
            timeToNext -= passed;

        for (; timeToNext <= TimeSpan.Zero && due < MaxSegments; timeToNext += period)
            due = Math.Min(due + 1, MaxSegments);

        if (due >= MaxSegments || timeToNext > period)
            timeToNext = period;

        var countBefore = CurrentSegments;
        // A later moment that stays saved would keep the next start from giving anything.
        if (due != stored || now < before)
            Store(due);

        RegenCountdownChanged.Raise(RegenRemainingSeconds);
        if (CurrentSegments > countBefore)
            EnergyReturned.Raise();
    }

    /// <summary>Whoever reaches the level begins with all energy.</summary>
    private void Activate()
    {
        if (!IsActive || isActivated)
            return;

        isActivated = true;
        RefillToFull();
    }

    private void UseUp(double seconds) => Store(stored - (seconds / config.PerSegmentSeconds));

    private void Store(double value)
    {
        stored = Math.Max(0, value);
        SaveStore.Save(SaveKey, new SpinnerEnergyData
        {
            Stored = RemainingSeconds,
            PerSegmentSeconds = config.PerSegmentSeconds,
            SecondsToNext = timeToNext.TotalSeconds,
            LastOnlineTime = lastLook,
            IsActivated = isActivated,
        });
        EnergyChanged.Raise(RemainingSeconds);
    }

    private async Task ShowEnergyScreen()
    {
        IsEnergyScreenPending = true;
        try
        {
            await world.Tasks.Delay(SecondsToScreen, ClockKind.Unscaled, end.Token);
            await world.Tasks.Until(static () => GameEvents.IsIdleScreenFree, end.Token);
            if (CurrentSegments == 0)
                GameEvents.OpenScreen.Raise(ScreenType.EnergyScreen);
        }
        finally
        {
            IsEnergyScreenPending = false;
        }
    }
}
