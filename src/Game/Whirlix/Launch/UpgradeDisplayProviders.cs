using Engine.Localization;

namespace Kestrun.Whirlix;

/// <summary>What a launcher upgrade means in numbers, for its button.</summary>
public interface IWhirlixLaunchDisplayProvider
{
    /// <summary>The power of a launch and, in a second line, the speed that it gives.</summary>
    string FormatLaunchPowerWithSpeed(int launcherLevel);
}

/// <summary>What a whirlix upgrade means in numbers, for its button.</summary>
public interface IWhirlixSpinDisplayProvider
{
    /// <summary>The top speed and the drag.</summary>
    string FormatSpinStats(int whirlixLevel);
}

public sealed class WhirlixLaunchDisplayProvider(ILaunchPowerEvaluator power, IWhirlixStatsProvider stats, SpeedUnit unit)
    : IWhirlixLaunchDisplayProvider
{
    public string FormatLaunchPowerWithSpeed(int launcherLevel)
    {
        if (stats.GetCurrentStats() is not { } level)
            return "0";

        var launch = power.Evaluate(level.ClampUpgradeLevel(launcherLevel), stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner));
        return $"{launch.Total:0.#}\n{unit.Format(Speed.ToKmh(launch.LaunchSpeed))}";
    }
}

public sealed class WhirlixSpinDisplayProvider(IWhirlixStatsProvider stats, Texts texts, SpeedUnit unit)
    : IWhirlixSpinDisplayProvider
{
    /// <summary>Drag is a small fraction. Players read it in thousandths, a short number that falls with each upgrade.</summary>
    private const float DragShown = 1000;

    public string FormatSpinStats(int whirlixLevel)
    {
        if (stats.GetCurrentStats() is not { } level)
            return texts.Get("Generic/Spinner");

        whirlixLevel = level.ClampUpgradeLevel(whirlixLevel);
        return texts.Get(
            "Generic/Damp",
            ("Speed", unit.Format(level.GetMaxSpeedKmh(whirlixLevel))),
            ("Drag", $"{level.GetLinearDampingBonus(whirlixLevel) * DragShown:0}"));
    }
}
