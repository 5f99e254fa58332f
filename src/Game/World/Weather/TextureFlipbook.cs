using Engine.Graphics;

namespace Environment.Props;

/// <summary>Shows one picture after the other on the renderer of its object, which has a material with a picture.</summary>
public sealed class TextureFlipbook(IReadOnlyList<Texture> textures) : Component, IFrameUpdate
{
    private static readonly ShaderProperty BaseMap = "_BaseMap";

    private Renderer shown = null!;
    private float timer;

    /// <summary>Pictures a second.</summary>
    public float Speed { get; init; } = 10;

    /// <summary>Of the picture that is shown.</summary>
    public int Index { get; private set; }

    public void FrameUpdate()
    {
        if (Speed <= 0 || textures.Count == 0)
            return;

        timer += World.Clock.Delta;
        // One picture in a frame is enough, however long that was.
        if (timer < 1 / Speed)
            return;

        timer -= 1 / Speed;
        Index = (Index + 1) % textures.Count;
        shown.Overrides.Set(BaseMap, textures[Index]);
    }

    protected override void OnCreated() => shown = Object.Require<Renderer>();
}
