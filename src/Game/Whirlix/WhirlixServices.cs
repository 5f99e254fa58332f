using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>What a run asks and reports to. All are optional, so that a whirlix also runs alone, as in tests.</summary>
public sealed class WhirlixServices
{
    public IWhirlixStatsProvider? Stats { get; init; }

    public ILaunchPowerEvaluator? LaunchPower { get; init; }

    public IRunStatChannels? AirTime { get; init; }

    public IRunDiamondCounter? Diamonds { get; init; }

    public IMaxDistanceTracker? Distance { get; init; }

    public IRunProgressTracker? Progress { get; init; }

    public IRunEndRewardCoordinator? RunEnd { get; init; }

    public IPlayerBoostProvider? Boosts { get; init; }

    public IWhirlixSurfaceSamplerFactory? Surfaces { get; init; }

    public IWhirlixTerrainDynamicFrictionResolver? Friction { get; init; }

    public IWhirlixStoppedFrictionCalculator? StoppedFriction { get; init; }

    public IMovementAbSettingsResolver? Movement { get; init; }

    public ISteerInputRampSettingsProvider? SteerInputRamp { get; init; }
}
