using Engine.Graphics;

namespace Environment;

/// <summary>
/// Films the land around its target from straight above and shows every shader the picture, for effects that must know what stands where.
/// The game has none yet; see it with <c>./play --scene winter</c>.
/// </summary>
/// <param name="target">What it keeps in its middle.</param>
/// <param name="size">Half of the picture's side, in metres.</param>
public sealed class EffectCameraFollower(Transform target, float size) : Component, ILateUpdate
{
    private const float Height = 40;
    private const int Pixels = 256;

    private static readonly ShaderProperty Texture = "_GlobalEffectRT";
    private static readonly ShaderProperty Size = "_OrthographicCamSize";
    private static readonly ShaderProperty Position = "_Position";
    private static readonly ShaderProperty HasTexture = "_HasRT";

    private readonly RenderTarget picture = new(Pixels, Pixels);
    private ShaderValues globals = null!;

    public Texture Picture => picture.Color;

    public void LateUpdate()
    {
        Transform.SetPose(target.Position + new Vector3(0, Height, 0), Rotations.FromEuler(90, 0, 0));
        globals.Set(Position, new Vector4(Transform.Position, 0));
    }

    protected override void OnCreated()
    {
        globals = RenderScene.Of(World).Globals;
        Object.Add(new Camera { Target = picture, IsOrthographic = true, OrthographicSize = size, Far = Height * 2, Depth = -1 });
    }

    protected override void OnEnabled()
    {
        globals.Set(Texture, picture.Color);
        globals.Set(Size, size);
        globals.Set(HasTexture, 1);
        LateUpdate();
    }

    protected override void OnDisabled() => globals.Set(HasTexture, 0);

    protected override void OnDestroyed() => picture.Dispose();
}
