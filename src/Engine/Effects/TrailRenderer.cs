using Engine.Graphics;
using Engine.Motion;

namespace Engine.Effects;

/// <summary>Where the flat side of a trail looks.</summary>
public enum TrailFacing
{
    Camera,

    /// <summary>Along the object's up direction: a mark on the ground.</summary>
    Up,
}

/// <summary>A ribbon along the way of its object: arcs of light in the air, or marks on the ground.</summary>
public sealed class TrailRenderer : Renderer, ILateUpdate
{
    private static readonly Material DefaultMaterial = EffectMaterials.Ribbon();

    private readonly TrailPoints points = new();
    private readonly VertexStream<RibbonVertex> ribbon = new(RibbonVertex.Layout);

    public TrailRenderer()
    {
        Material = DefaultMaterial;
        ShadowCasting = ShadowCasting.Off;
    }

    /// <summary>Off, the trail so far stays where it is and ages away.</summary>
    public bool IsEmitting { get; set; } = true;

    /// <summary>Seconds until a point of the trail is gone.</summary>
    public float Lifetime { get; set; } = 1;

    /// <summary>Metres between the points that are kept.</summary>
    public float Spacing { get; set; } = 0.15f;

    /// <summary>From side to side, in metres.</summary>
    public float Width { get; set; } = 0.2f;

    /// <summary>Factor on the width from the object (0) to the end (1).</summary>
    public Curve? WidthOverLife { get; set; }

    /// <summary>From the object (0) to the end (1).</summary>
    public ColorGradient ColorOverLife { get; set; } = ColorGradient.FadeOut(Color.White, 0);

    /// <summary>Factor on the colour of what is drawn from now on; the trail so far keeps its own.</summary>
    public Color Color { get; set; } = Color.White;

    public TrailFacing Facing { get; set; }

    /// <summary>So many points long each piece of the trail comes out of nothing, and ends in it where the trail was left.</summary>
    public int SoftPoints { get; set; }

    public override Bounds Bounds => points.Bounds.IsEmpty ? points.Bounds : points.Bounds.Expand(Width);

    /// <summary>Removes what is drawn; a trail that emits begins anew from here.</summary>
    public void Clear() => points.Clear();

    public void LateUpdate()
    {
        points.Age(World.Clock.Delta, Lifetime);
        if (IsEmitting)
            points.Lead(Transform.Position, Transform.Up, Color, Spacing);
        else
            points.Leave();
    }

    protected internal override void Submit(DrawList draws)
    {
        if (Material is not { } material || points.Count < 2)
            return;

        var vertices = ribbon.Write((points.Count - 1) * 4);
        var used = 0;
        for (var i = 1; i < points.Count; i++)
        {
            if (points[i].StartsAnew)
                continue;

            AddEdge(i - 1, draws.CameraToWorld.Translation, out vertices[used], out vertices[used + 1]);
            AddEdge(i, draws.CameraToWorld.Translation, out vertices[used + 3], out vertices[used + 2]);
            used += 4;
        }

        ribbon.Trim(used);
        draws.Add(ribbon, 0, material, Matrix4x4.Identity, UsedOverrides);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    private void AddEdge(int index, Vector3 eye, out RibbonVertex left, out RibbonVertex right)
    {
        var point = points[index];
        var life = Numbers.Clamp01(point.Age / Lifetime);
        var normal = Facing == TrailFacing.Up ? point.Up : eye - point.Position;
        var side = Vector3.Cross(normal, points.DirectionAt(index)).NormalizedOrZero() * (Width / 2 * (WidthOverLife?.At(life) ?? 1));
        var color = ColorOverLife.At(life) * point.Color;
        if (SoftPoints > 0)
            color = color with { A = color.A * points.StepsToEnd(index, SoftPoints) / SoftPoints };

        left = new RibbonVertex(point.Position - side, (Color32)color, new Vector2(0, life));
        right = new RibbonVertex(point.Position + side, (Color32)color, new Vector2(1, life));
    }
}
