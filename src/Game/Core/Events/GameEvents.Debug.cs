namespace Game.Core;

public static partial class GameEvents
{
    public static Action? ToggleHapticLogs;
    public static Action? OpenDebugConsole;

    /// <summary>In test mode a card shows its level: what the next one costs.</summary>
    public static Action<TestUpgradeTypes, double>? DebugUpgradeApplied;

    /// <summary>The test tools moved the energy clock by this many seconds.</summary>
    private static event Action<double>? DebugEnergyTimeAdded;

    public static void AddDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded += listener;

    public static void RemoveDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded -= listener;

    public static void RaiseDebugEnergyTimeAdded(double seconds) => DebugEnergyTimeAdded.Raise(seconds);
}
