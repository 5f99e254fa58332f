using Engine.Graphics;
using Kestrun.Whirlix;

namespace Environment;

/// <summary>Keeps the whirlix in the middle of its picture. Where there is none it films what the player is above.</summary>
/// <param name="transformToFollow">Instead of the whirlix.</param>
public sealed class EffectCameraFollower(EffectCameraSettings settings, Transform? transformToFollow = null)
    : EffectCamera(settings, "_Position", "_HasRT")
{
    protected override Vector3 Middle =>
        (transformToFollow ?? CurrentWhirlix.Instance.Controller?.Transform ?? RenderScene.Of(World).MainCamera?.Transform ?? Transform).Position;
}
