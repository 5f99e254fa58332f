/*
 * Begin stores a starting picture and restarts the clock, Advance moves the clock on, and the
 * other methods blend from that start to the chase camera's present values, which may move
 * meanwhile.
 */
namespace Kestrun.Whirlix;

/// <summary>The picture's way from the camera at the launcher to the one behind the whirlix.</summary>
internal sealed class LaunchGlide(WhirlixOnboardCameraHandlingSO handling)
{
    private Vector3 position;
    private Quaternion rotation;
    private float fieldOfView;
    private float seconds;

    /// <summary>
    /// With a duration of 0 this is false at once, so Progress gives 1 and never divides by zero.
    /// </summary>
    public bool IsRunning => seconds < handling.LaunchTransitionDuration;

    /// <summary>0 to 1.</summary>
    private float Progress => IsRunning ? handling.LaunchTransitionEase.At(seconds / handling.LaunchTransitionDuration) : 1;

    public void Begin(Vector3 fromPosition, Quaternion fromRotation, float fromFieldOfView) =>
        (position, rotation, fieldOfView, seconds) = (fromPosition, fromRotation, fromFieldOfView, 0);

    public void Advance(float delta) => seconds += delta;

    public Vector3 Position(ChaseCamera chase) => Vector3.Lerp(position, chase.Position, Progress);

    public Quaternion Rotation(ChaseCamera chase) => Rotations.SlerpUnclamped(rotation, chase.Rotation, Progress);

    /// <summary>
    /// Without blending, the chase value counts from the first picture, while position and rotation
    /// still glide.
    /// </summary>
    public float FieldOfView(float chase) =>
        handling.BlendFieldOfViewDuringLaunchTransition ? Numbers.Lerp(fieldOfView, chase, Progress) : chase;
}
