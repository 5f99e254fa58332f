using Engine.Input;

namespace Kestrun.Whirlix;

/// <summary>What a drag means for the launcher, which works like a slingshot: down pulls it, and to the right aims left.</summary>
/// <param name="Charge">0 to 1.</param>
/// <param name="AimDegrees">To the right of the course.</param>
/// <param name="SideMetres">To the right, for a whirlix that is pulled by itself.</param>
public readonly record struct PullGesture(float Charge, float AimDegrees, float SideMetres)
{
    public static PullGesture Of(in PointerState pointer, float screenHeight, LauncherHandlingSO handling) =>
        OfDrag((pointer.Position - pointer.PressPosition) * (LauncherHandlingSO.ReferenceHeight / screenHeight), handling);

    /// <summary>A stick aims like a full drag into its direction, however far it is pushed. Let go, it pulls nothing.</summary>
    public static PullGesture Of(Vector2 stick, LauncherHandlingSO handling) => ReachOf(stick) is > 0 and var reach
        ? OfDrag(new Vector2(stick.X / -stick.Y, -1) * handling.FullPullPixels, handling) with { Charge = Numbers.Clamp01(reach) }
        : default;

    /// <summary>How far a stick pulls: as far as it is pushed, also at an angle, but not when it is led to a side.</summary>
    public static float ReachOf(Vector2 stick) => MathF.Min(stick.Length(), -2 * stick.Y);

    /// <summary>The same pull after a key was held on.</summary>
    /// <param name="side">1 aims to the right, -1 to the left.</param>
    public PullGesture HeldOn(float seconds, float side, LauncherHandlingSO handling)
    {
        var part = seconds / handling.FullPullSeconds;
        return new PullGesture(
            Numbers.Clamp01(Charge + part),
            handling.LimitAim(AimDegrees + (side * part * handling.AimRange / 2)),
            handling.LimitSide(SideMetres - (side * part * handling.MaxPullDistanceX)));
    }

    private static PullGesture OfDrag(Vector2 drag, LauncherHandlingSO handling) => new(
        Numbers.Clamp01(-drag.Y / handling.FullPullPixels),
        handling.LimitAim(-drag.X * handling.HorizontalAimSensitivity),
        handling.LimitSide(drag.X * handling.ScreenXToHorizontalMultiplier));
}
