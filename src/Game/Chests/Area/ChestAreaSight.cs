using Engine.Graphics;

namespace SpinnerChest.Idle;

/// <summary>While the chest area is open, the player's camera sees nothing else, so that the course costs nothing.</summary>
internal sealed class ChestAreaSight : Component
{
    private Camera? camera;
    private (int Mask, CameraClear Clear) before;

    protected override void OnEnabled()
    {
        camera = RenderScene.Of(World).MainCamera;
        if (camera is null)
            return;

        before = (camera.CullingMask, camera.Clear);
        // The backdrop fills the picture, so there is no sky to paint.
        (camera.CullingMask, camera.Clear, camera.Background) = (LayerMask.Of(Object.Layer), CameraClear.Color, ChestBackdrop.Dusk);
    }

    protected override void OnDisabled()
    {
        if (camera.Exists())
            (camera.CullingMask, camera.Clear) = before;
    }
}
