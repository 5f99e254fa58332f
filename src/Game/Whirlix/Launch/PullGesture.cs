using Engine.Input;

namespace Kestrun.Whirlix;

/// <summary>What a drag means for the launcher, which works like a slingshot: down pulls it, and to the right aims left.</summary>
/// <param name="Charge">0 to 1.</param>
/// <param name="AimDegrees">To the right of the course.</param>
public readonly record struct PullGesture(float Charge, float AimDegrees)
{
    public static PullGesture Of(in PointerState pointer, float screenHeight, LauncherHandlingSO handling)
    {
        var drag = (pointer.Position - pointer.PressPosition) * (LauncherHandlingSO.ReferenceHeight / screenHeight);
        return new PullGesture(
            Numbers.Clamp01(-drag.Y / handling.FullPullPixels),
            Math.Clamp(-drag.X * handling.AimDegreesPerPixel, -handling.MaxAimDegrees, handling.MaxAimDegrees));
    }

    /// <summary>The same pull after a key was held on.</summary>
    /// <param name="side">1 aims to the right, -1 to the left.</param>
    public PullGesture HeldOn(float seconds, int side, LauncherHandlingSO handling)
    {
        var part = seconds / handling.FullPullSeconds;
        var aim = AimDegrees + (side * part * handling.MaxAimDegrees);
        return new PullGesture(Numbers.Clamp01(Charge + part), Math.Clamp(aim, -handling.MaxAimDegrees, handling.MaxAimDegrees));
    }
}
