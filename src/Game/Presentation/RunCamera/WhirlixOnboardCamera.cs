using Engine.Graphics;
using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>
/// The camera of a run. It belongs to its whirlix and is off between runs; whoever had the view hands it over, so that the
/// picture glides on from there.
/// </summary>
public sealed class WhirlixOnboardCamera : Component
{
    private WhirlixOnboardCameraRigController rig = null!;

    static WhirlixOnboardCamera() => StaticState.OnReset(static () => OnboardCameraActivated = null);

    /// <summary>Some whirlix's camera has taken the view. The level shows what it will see from there.</summary>
    public static event Action<WhirlixOnboardCamera>? OnboardCameraActivated;

    public event Action? Activated;

    public event Action? Deactivated;

    public Camera Camera { get; private set; } = null!;

    public WhirlixController Controller { get; private set; } = null!;

    public bool IsActive => Camera.Exists() && Camera.Enabled;

    /// <summary>Takes the view over from a camera with this pose and field of view.</summary>
    public void Activate(Vector3 position, Quaternion rotation, float fieldOfView)
    {
        Camera.Enabled = true;
        rig.BeginRun(position, rotation, fieldOfView);
        Activated?.Invoke();
        OnboardCameraActivated?.Invoke(this);
    }

    public void Deactivate()
    {
        if (!IsActive)
            return;

        Camera.Enabled = false;
        Deactivated?.Invoke();
    }

    protected override void OnCreated()
    {
        Camera = Object.Require<Camera>();
        Controller = Object.GetInParents<WhirlixController>() ?? throw new InvalidOperationException("The camera of a run belongs below a whirlix.");
        rig = Object.Require<WhirlixOnboardCameraRigController>();
    }
}
