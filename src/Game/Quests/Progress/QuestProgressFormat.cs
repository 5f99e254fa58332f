using Game.Economy;
using Game.UI;

namespace QuestSystem;

/// <summary>
/// How players read the progress of quests: in whole numbers, metres as those of a run, speeds as on the gauge, and coins like prices
/// of the level.
/// </summary>
public sealed class QuestProgressFormat(SpeedUnit speed, ILevelSettingsProvider? level = null)
{
    /// <summary>Of a target that was computed.</summary>
    private const double RoundingError = 0.001;

    /// <summary>As "62/63". Both numbers are the same only once the target is reached.</summary>
    public string DisplayText(Quest quest, double progress)
    {
        var type = quest.Data.ProgressType;
        var isMoney = type == ProgressType.SpendMoney;
        var exact = Shown(type, quest.TargetValue) - RoundingError;
        var step = isMoney ? UpgradeTables.ReadableStep(exact) : 1;
        var target = Math.Ceiling(exact / step) * step;
        var reached = progress >= quest.TargetValue ? target : Math.Min(Whole(type, Shown(type, progress)), target - step);
        return isMoney
            ? $"{NumberFormatter.Format(reached)}/{NumberFormatter.Format(target)}"
            : string.Create(CultureInfo.InvariantCulture, $"{reached:F0}/{target:F0}");
    }

    /// <summary>Whether anybody could see the difference.</summary>
    public bool IsVisibleChange(SpinnerQuestProgressDelta delta) =>
        delta.ToValue > delta.FromValue && DisplayText(delta.Quest, delta.FromValue) != DisplayText(delta.Quest, delta.ToValue);

    private static double Whole(ProgressType type, double value) => type == ProgressType.ReachSpeed ? Math.Round(value) : Math.Floor(value);

    private double Shown(ProgressType type, double value) => type switch
    {
        ProgressType.ReachSpeed => speed.FromKmh((float)value),
        ProgressType.SpendMoney => value * (level?.CoinFactor ?? 1),
        _ => value,
    };
}
