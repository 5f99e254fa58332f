using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;

namespace Game.Levels;

/// <summary>
/// How far the player has upgraded on the level that is played. Nobody else knows which saved value belongs to which upgrade.
/// </summary>
public sealed class UpgradeLevels
{
    /// <summary>Where everybody begins. A lower value can only be damage.</summary>
    public const int First = 1;

    /// <summary>In the order of the channels.</summary>
    private static readonly string[] Names = ["SlingUpgradeLevel", "CarUpgradeLevel", "IncomeUpgradeLevel"];

    private readonly GenericParameter<int>[] saved;

    /// <param name="find">Answers for the game's named values.</param>
    public UpgradeLevels(Func<string, GenericParameter<int>> find)
    {
        saved = [.. Names.Select(find)];
        foreach (var level in saved)
            level.Changed += () => Changed?.Invoke();
    }

    /// <summary>After an upgrade, and when another level brings its own.</summary>
    public event Action? Changed;

    public int this[WhirlixUpgradeChannel channel]
    {
        get => Math.Max(First, saved[(int)channel].Value);
        set => saved[(int)channel].Value = value;
    }

    /// <summary>As it was saved for some level. What was never upgraded there stands at the first.</summary>
    public static int SavedOn(int level, WhirlixUpgradeChannel channel) =>
        SaveStore.TryLoadLevelInt(Names[(int)channel], level, level.ToString(CultureInfo.InvariantCulture), out var saved)
            ? Math.Max(First, saved)
            : First;
}
