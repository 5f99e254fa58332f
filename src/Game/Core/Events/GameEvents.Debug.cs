namespace Game.Core;

public static partial class GameEvents
{
    public static Action? ToggleHapticLogs;
    public static Action? OpenDebugConsole;
    public static Action<TestUpgradeTypes>? DebugUpgradeRequested;

    /// <summary>In test mode, whenever something was bought or earned: what the next upgrade of each kind costs.</summary>
    public static Action<TestUpgradeTypes, double>? DebugUpgradeApplied;

    /// <summary>The test tools moved the energy clock by this many seconds.</summary>
    private static event Action<double>? DebugEnergyTimeAdded;

    public static void AddDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded += listener;

    public static void RemoveDebugEnergyTimeListener(Action<double> listener) => DebugEnergyTimeAdded -= listener;

    public static void RaiseDebugEnergyTimeAdded(double seconds) => DebugEnergyTimeAdded.Raise(seconds);
}
