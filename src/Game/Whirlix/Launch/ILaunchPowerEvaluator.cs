namespace Kestrun.Whirlix;

/// <summary>Where launch power comes from. Each part is at least 0.</summary>
public readonly record struct LaunchPowerBreakdown
{
    /// <summary>What the launcher gives for a point of power, in m/s² over one physics step.</summary>
    public const float PushPerPower = 16;

    /// <summary>The power of a launch without any upgrade tables.</summary>
    public static readonly LaunchPowerBreakdown Default = new(100, 0, 0);

    public LaunchPowerBreakdown(float basePower, float launcher, float whirlix)
    {
        Base = MathF.Max(basePower, 0);
        Launcher = MathF.Max(launcher, 0);
        Spinner = MathF.Max(whirlix, 0);
    }

    public float Base { get; }

    public float Launcher { get; }

    public float Spinner { get; }

    public float Total => Base + Launcher + Spinner;

    /// <summary>Of a full pull, in m/s.</summary>
    public float LaunchSpeed => Total * PushPerPower * Clock.FixedDelta;

    /// <param name="charge">How far the launcher was pulled, 0 to 1.</param>
    public float Applied(float charge) => Numbers.Clamp01(charge) * Total;
}

/// <summary>Turns upgrade levels into launch power.</summary>
public interface ILaunchPowerEvaluator
{
    /// <param name="stats">Of the level, which may give more power from the start.</param>
    LaunchPowerBreakdown Evaluate(int launcherLevel, int whirlixLevel, WhirlixStatsSO? stats = null);
}
