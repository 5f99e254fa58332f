using Engine.Content;
using Engine.Graphics;

namespace Environment;

/// <summary>A camera that films the land from straight above, and what shaders call its picture.</summary>
public record EffectCameraSettings
{
    /// <summary>From the middle of the picture to its edge, in metres.</summary>
    [From(1, to: 200)]
    public float OrthographicSize { get; init; } = 20;

    public string GlobalTexName { get; init; } = "_GlobalEffectRT";

    public string GlobalOrthoName { get; init; } = "_OrthographicCamSize";

    /// <summary>It follows once a second, and not in every frame.</summary>
    public bool IsPaced { get; init; }
}

/// <summary>Shows every shader a picture from above, for effects that must know what stands where. North is up.</summary>
/// <param name="position">What shaders call its place.</param>
/// <param name="isThere">What is 1 for them while it films.</param>
public abstract class EffectCamera(EffectCameraSettings settings, ShaderProperty position, ShaderProperty? isThere = null) : Component, ILateUpdate
{
    private const float Height = 40;
    private const int Pixels = 256;

    private readonly RenderTarget picture = new(Pixels, Pixels);
    private ShaderValues globals = null!;
    private double nextMove;

    public Texture Picture => picture.Color;

    protected float Size => settings.OrthographicSize;

    /// <summary>What it is above.</summary>
    protected abstract Vector3 Middle { get; }

    public void LateUpdate()
    {
        if (settings.IsPaced && World.Clock.Time < nextMove)
            return;

        nextMove = World.Clock.Time + 1;
        Transform.SetPose(Middle + new Vector3(0, Height, 0), Rotations.FromEuler(90, 0, 0));
        globals.Set(position, new Vector4(Transform.Position, 0));
    }

    protected override void OnCreated()
    {
        globals = RenderScene.Of(World).Globals;
        Object.Add(new Camera { Target = picture, IsOrthographic = true, OrthographicSize = Size, Far = Height * 2, Depth = -1 });
    }

    protected override void OnEnabled()
    {
        globals.Set(settings.GlobalTexName, picture.Color);
        globals.Set(settings.GlobalOrthoName, Size);
        if (isThere is { } flag)
            globals.Set(flag, 1);

        nextMove = 0;
    }

    protected override void OnDisabled()
    {
        // That of the next level may be there already.
        if (globals.GetTexture(settings.GlobalTexName) != picture.Color)
            return;

        globals.Set(settings.GlobalTexName, (Texture?)null);
        if (isThere is { } flag)
            globals.Set(flag, 0);
    }

    protected override void OnDestroyed() => picture.Dispose();
}
