using Engine.Content;

namespace GameData;

/// <summary>A row of an upgrade table. <see cref="LevelID"/> is the upgrade level from which it counts.</summary>
public interface IUpgradeRow
{
    int LevelID { get; }

    double BaseCost { get; }

    float CostMultiplier { get; }
}

/// <summary>A row of a table that raises the launch power.</summary>
public interface IPowerRow : IUpgradeRow
{
    float PowerIncrement { get; }
}

public sealed record LauncherSettings(
    int LevelID, [property: From(0)] double BaseCost, [property: From(0)] float PowerIncrement, [property: From(0)] float CostMultiplier) : IPowerRow;

public sealed record SpinnerSettings(
    int LevelID, [property: From(0)] double BaseCost, [property: From(0)] float PowerIncrement, [property: From(0)] float CostMultiplier) : IPowerRow;

public sealed record IncomeSettings(
    int LevelID, [property: From(0)] double BaseCost, [property: From(0)] float CostMultiplier, [property: From(0)] float IncomeBase) : IUpgradeRow;

/// <summary>Duration in seconds, power as extra speed in km/h.</summary>
public sealed record BoosterSettings(int LevelID, float Duration, float Power)
{
    public bool IsUsable => Power > 0 && Duration > 0;
}
