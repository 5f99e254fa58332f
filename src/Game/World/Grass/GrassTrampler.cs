using Engine.Graphics;

namespace TheOrvanel;

/// <summary>Bends the blades around it aside, while it is enabled. The shader knows one place where grass is bent.</summary>
public sealed class GrassTrampler : Component, ILateUpdate
{
    private static readonly ShaderProperty BendPosition = "_BendPosition";

    private ShaderValues globals = null!;

    public float TramplerRadius { get; set; } = 1;

    public void LateUpdate() => globals.Set(BendPosition, new Vector4(Transform.Position, TramplerRadius));

    protected override void OnCreated() => globals = RenderScene.Of(World).Globals;

    protected override void OnDisabled() => globals.Remove(BendPosition);
}
