namespace Game.Core;

public static partial class GameEvents
{
    public static Action? ToggleHapticLogs;
    public static Action? OpenDebugConsole;

    /// <summary>Asks the card of an upgrade to sell its next level.</summary>
    public static Action<TestUpgradeTypes>? DebugUpgradeRequested;

    /// <summary>In test mode a card shows its level: what the next one costs.</summary>
    public static Action<TestUpgradeTypes, double>? DebugUpgradeApplied;

    /// <summary>The figures of energy, and what moves its clock, lie over the game.</summary>
    public static Action<bool>? ShowEnergyTestArea;

    /// <summary>The test tools moved the energy clock by this many seconds.</summary>
    private static event Action<double>? DebugEnergyTimeAdded;

    public static void AddDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded += listener;

    public static void RemoveDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded -= listener;

    public static void RaiseDebugEnergyTimeAdded(double seconds) => DebugEnergyTimeAdded.Raise(seconds);
}
