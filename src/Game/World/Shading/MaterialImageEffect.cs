using Engine.Graphics;
using Engine.Platform;

namespace Environment;

/// <summary>
/// Shows what the camera on its object sees through a material, which finds the picture in "_MainTex".
/// The game has none yet; see it with <c>./play --scene winter</c>.
/// </summary>
public sealed class MaterialImageEffect(Material material) : Component
{
    /// <summary>Nothing else is on it.</summary>
    private const int Layer = 31;

    private Camera camera = null!;
    private Screen screen = null!;
    private SceneObject? projector;

    protected override void OnCreated()
    {
        camera = Object.Require<Camera>();
        screen = World.Get<Screen>();
    }

    protected override void OnEnabled()
    {
        screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled()
    {
        screen.Changed -= Fit;
        TakeDown();
        camera.CullingMask |= 1 << Layer;
    }

    private void Fit()
    {
        TakeDown();
        camera.Target = new RenderTarget(screen.Width, screen.Height);
        camera.CullingMask &= ~(1 << Layer);

        projector = new SceneObject("Projector", Transform) { Layer = Layer };
        projector.Add(new Camera
        {
            IsOrthographic = true, OrthographicSize = 0.5f, Near = 0.1f, Far = 2, CullingMask = 1 << Layer, Depth = camera.Depth + 1,
        });
        var wall = new SceneObject("Wall", projector.Transform) { Layer = Layer };
        wall.Transform.LocalPosition = Vector3.UnitZ;
        // Pictures that were painted stand with their top at the top; what a camera has filmed starts at the bottom.
        wall.Transform.LocalScale = new Vector3(1, -1, 1);
        wall.Add(new SpriteRenderer
        {
            Sprite = camera.Target.Color, Material = material, Size = new Vector2(screen.Width / (float)screen.Height, 1),
        });
    }

    private void TakeDown()
    {
        projector.OrNull()?.Destroy();
        camera.Target?.Dispose();
        camera.Target = null;
    }
}
