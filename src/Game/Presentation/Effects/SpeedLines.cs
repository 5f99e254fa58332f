using Engine.Effects;
using Engine.Graphics;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// White wedges that shoot from where the whirlix is heading over the edge of the picture, like streaks of air: they grow out of nothing, and
/// a faint blue rim shows them on snow and sand. Sits on the camera.
/// </summary>
public sealed class SpeedLines : Renderer
{
    private const int Count = 16;

    /// <summary>Before the camera, in metres.</summary>
    private const float Distance = 0.6f;

    private static readonly Material Soft = EffectMaterials.Ribbon();
    private static readonly Color32 Rim = (Color32)Color.FromHex("1E86F540");
    private static readonly Color32 Air = (Color32)Color.FromHex("FFFFFF99");

    private readonly VertexStream<RibbonVertex> wedges = new(RibbonVertex.Layout);
    private Camera camera = null!;
    private Vector3 heading;

    public SpeedLines()
    {
        Material = Soft;
        ShadowCasting = ShadowCasting.Off;
    }

    public override Bounds Bounds => Bounds.FromCenter(Transform.Position + (Transform.Forward * Distance), new Vector3(Distance));

    /// <summary>Share of the lines that is shown.</summary>
    public float Strength { get; private set; }

    /// <param name="velocity">Of the whirlix.</param>
    public void Show(float strength, Vector3 velocity) => (Strength, heading) = (strength, velocity.Planar().NormalizedOrZero());

    protected override void Submit(DrawList draws)
    {
        if (Strength <= 0)
            return;

        var source = camera.WorldToViewport(Transform.Position + heading);
        if (source.Z <= 0)
            return;

        var height = Vector3.Distance(InWorld(Vector2.Zero), InWorld(Vector2.UnitY));
        var vertices = wedges.Write(Count * 8);
        var shown = 0;
        for (var i = 0; i < Count; i++)
        {
            var line = SpeedLine.At(i, Count, World.Clock.Time, new Vector2(source.X, source.Y), Strength);
            if (line.Width > 0)
            {
                Draw(line, height, Rim, vertices[(4 * shown++)..]);
                Draw(line, height * 0.66f, Air, vertices[(4 * shown++)..]);
            }
        }

        wedges.Trim(shown * 4);
        if (shown > 0)
            draws.Add(wedges, 0, Soft, Matrix4x4.Identity);
    }

    protected override void OnCreated() => camera = Object.Require<Camera>();

    private void Draw(in SpeedLine line, float height, Color32 color, Span<RibbonVertex> corners)
    {
        var (tip, end) = (InWorld(line.Tip), InWorld(line.End));
        var aside = Vector3.Cross(Transform.Forward, end - tip).NormalizedOrZero() * (line.Width * height / 2);
        corners[0] = new RibbonVertex(tip, color with { A = 0 }, new Vector2(0.5f, 0));
        corners[1] = new RibbonVertex(end - aside, color, new Vector2(0, 0));
        corners[2] = new RibbonVertex(end, color, new Vector2(0.5f, 0));
        corners[3] = new RibbonVertex(end + aside, color, new Vector2(1, 0));
    }

    private Vector3 InWorld(Vector2 viewport)
    {
        var area = camera.PixelArea;
        return camera.ScreenToWorld(new Vector3(area.Min + (viewport * area.Size), Distance));
    }
}
