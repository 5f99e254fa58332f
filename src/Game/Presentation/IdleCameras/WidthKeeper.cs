using Engine.Cameras;
using Engine.Platform;
using Engine.UI;

namespace Game.Presentation;

/// <summary>
/// Lets a window that is narrower than the canvas see more above and below, instead of less at the sides. What stands in the view then
/// keeps its place below the interface.
/// </summary>
[ExecutionOrder(LateOrder.CameraRig)]
internal sealed class WidthKeeper : Component, ILateUpdate
{
    private const float Canvas = CanvasSpace.Width / CanvasSpace.Height;

    private VirtualCamera view = null!;
    private Screen screen = null!;

    /// <summary>Degrees from top to bottom in a window of the canvas's shape. At first they are those of the lens.</summary>
    public float? Upright { get; set; }

    /// <param name="upright">Degrees from top to bottom in a window of the canvas's shape.</param>
    /// <param name="window">Its size.</param>
    public static float FieldOfView(float upright, Vector2 window)
    {
        var shape = window.X / window.Y;
        return shape >= Canvas
            ? upright
            : float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(upright) / 2) * Canvas / shape));
    }

    public void LateUpdate()
    {
        Upright ??= view.Lens.FieldOfView;
        view.Lens = view.Lens with { FieldOfView = FieldOfView(Upright.Value, screen.Size) };
    }

    protected override void OnCreated() => (view, screen) = (Object.Require<VirtualCamera>(), World.Get<Screen>());
}
