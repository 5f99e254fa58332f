using Engine.Graphics;
using Kestrun.Whirlix;

namespace Environment;

/// <summary>Switches effects on while the whirlix is on a stretch of the course or, where there is none, the player's view.</summary>
internal sealed class LookStretch(SceneObject effects, float fromZ, float toZ) : Component, IFrameUpdate
{
    private RenderScene scene = null!;

    public void FrameUpdate()
    {
        var z = (CurrentWhirlix.Instance.Controller?.Transform ?? scene.MainCamera?.Transform)?.Position.Z;
        effects.IsActiveSelf = z >= fromZ && z < toZ;
    }

    protected override void OnCreated() => scene = RenderScene.Of(World);

    protected override void OnEnabled() => effects.IsActiveSelf = false;
}
