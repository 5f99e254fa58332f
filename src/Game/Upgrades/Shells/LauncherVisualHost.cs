#pragma warning disable CS0067 // Raised once the bodies below are there.
namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Puts the visible launcher of the current level in place and dresses it in the parts of its upgrades.</summary>
public sealed class LauncherVisualHost : Component
{
    /// <summary>The shell stands and is dressed.</summary>
    public event Action? ShellReady;

    /// <summary>Null until the shell has been loaded.</summary>
    public Transform? ShellRoot { get; private set; }

    /// <summary>Dresses the shell anew, after an upgrade or for another level.</summary>
    public void ApplyUpgradeableParts() => throw new NotSupportedException();

    public void SetShellVisible(bool visible) => throw new NotSupportedException();
}
