/*
 * Offers actions for a running game, each as a button in the RUN group and, where a key is given,
 * as a hotkey that DebugHotkeys also runs while the console is closed. The actions look up the
 * current whirlix or the idle cameras when pressed and do nothing if there is none.
 */
using BrenvicV3;
using Engine.Input;
using Game.Presentation;
using Kestrun.Whirlix;
using Managers;

namespace Game.Debug.Commands;

/// <summary>What one looks at and does during a run, by single keys.</summary>
public sealed class RunOptions(GameWorld world, WhirlixHandlingSO handling) : IConsoleOptions
{
    private const float OrbitSeconds = 6;

    public void AddTo(DebugEntries entries)
    {
        Add("Watch from Afar", Key.V, WatchFromAfar);
        Add("Fly around Launcher", Key.O, FlyAroundLauncher);
        Add("Toggle Sound", Key.M, ToggleSound, static () => !SoundManager.IsSuspended);
        // Without its developer flag an entry loses only the key; the button stays. The flag is
        // read once, when the options are added.
        Add("Boost", handling.EnableDevPlayerBoostKey ? Key.B : null, Boost);
        Add("Break Whirlix", handling.EnableDevDisassemblyKey ? Key.X : null, BreakWhirlix);

        void Add(string name, Key? key, Action run, Func<bool>? isOn = null) => entries.Set(new DebugMethod(name, "RUN", run)
        {
            Hotkey = key is { } pressed ? new HotkeyCombo(HotkeyModifier.None, pressed) : null,
            IsOn = isOn,
        });
    }

    private static void ToggleSound()
    {
        if (SoundManager.IsSuspended)
            SoundManager.ResumeAll();
        else
            SoundManager.SuspendAll();
    }

    /// <summary>Also for those who have bought none.</summary>
    private static void Boost() => CurrentWhirlix.Instance.Controller?.Boost.TryStartBoost(bypassAvailability: true);

    private static void BreakWhirlix()
    {
        // One that isn't spinning is left alone. Its present velocity serves as both arguments.
        if (CurrentWhirlix.Instance.Controller is { IsSpinning: true } whirlix)
            whirlix.Disassemble(whirlix.Velocity, whirlix.Velocity);
    }

    private void WatchFromAfar()
    {
        if (world.FindFirst<WhirlixIdleCameraController>() is { } cameras)
            IdleCameras.ToggleFarView(cameras);
    }

    private void FlyAroundLauncher()
    {
        // Starts only while the camera brain is enabled. The controller's destroy token goes
        // along, so the flight can be cancelled with it.
        if (world.FindFirst<WhirlixIdleCameraController>() is { Brain.Enabled: true } cameras)
            cameras.RunOrbitWarmupAsync(OrbitSeconds, 360, cameras.Transform, cameras.DestroyToken).Forget("The flight around the launcher");
    }
}
