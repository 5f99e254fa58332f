using Engine.Effects;
using Engine.Graphics;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// White wedges that shoot from where the whirlix is heading over the edge of the picture. They keep to its outer fifth, so
/// that nothing hides the road. Sits on the camera.
/// </summary>
public sealed class SpeedLines : Renderer
{
    public const float Margin = 0.2f;

    private const int Count = 22;

    /// <summary>Before the camera; the picture is about as high as this is far.</summary>
    private const float Distance = 0.6f;

    private static readonly Material White = EffectMaterials.Ribbon();

    private readonly VertexStream<RibbonVertex> wedges = new(RibbonVertex.Layout);
    private Camera camera = null!;
    private Vector3 heading;
    private float intensity;

    public SpeedLines()
    {
        Material = White;
        ShadowCasting = ShadowCasting.Off;
    }

    public override Bounds Bounds => Bounds.FromCenter(Transform.Position + (Transform.Forward * Distance), new Vector3(Distance));

    /// <param name="strength">0 to 1, and beyond for a boost.</param>
    /// <param name="velocity">Of the whirlix.</param>
    public void Show(float strength, Vector3 velocity) => (intensity, heading) = (strength, velocity.Planar().NormalizedOrZero());

    protected override void Submit(DrawList draws)
    {
        if (intensity < 0.01f)
            return;

        var source = camera.WorldToViewport(Transform.Position + heading);
        if (source.Z <= 0)
            return;

        var vertices = wedges.Write(Count * 4);
        for (var i = 0; i < Count; i++)
            Draw(SpeedLine.At(i, Count, World.Clock.Time, new Vector2(source.X, source.Y)), vertices.Slice(i * 4, 4));

        draws.Add(wedges, 0, White, Matrix4x4.Identity);
    }

    protected override void OnCreated() => camera = Object.Require<Camera>();

    private void Draw(in SpeedLine line, Span<RibbonVertex> corners)
    {
        var color = (Color32)(Color.White with { A = line.Strength * intensity });
        var aside = new Vector2(line.Tip.Y - line.End.Y, line.End.X - line.Tip.X).Length() * line.Width;
        var across = Vector2.Normalize(new Vector2(line.Tip.Y - line.End.Y, line.End.X - line.Tip.X)) * aside;
        corners[0] = new RibbonVertex(InWorld(line.Tip), color, new Vector2(0, 0));
        corners[1] = new RibbonVertex(InWorld(line.End - across), color, new Vector2(0, 1));
        corners[2] = new RibbonVertex(InWorld(line.End + across), color, new Vector2(1, 1));
        corners[3] = new RibbonVertex(InWorld(line.Tip), color, new Vector2(1, 0));
    }

    private Vector3 InWorld(Vector2 viewport)
    {
        var area = camera.PixelArea;
        return camera.ScreenToWorld(new Vector3(area.Min + (viewport * area.Size), Distance));
    }
}
