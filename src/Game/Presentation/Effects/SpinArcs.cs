/*
 * Draws three curved ribbons around the whirlix, rebuilt from a single running angle whenever they
 * are submitted. LateUpdate advances that angle by the visual spin, and Submit writes the corners
 * of all arcs into one vertex stream for a single draw. Their radius and height come from the
 * widest visible mesh, measured each time the whirlix enters its spinning phase. Spin rate sets
 * how opaque they are, and below the first rate nothing is drawn.
 */
using Engine.Effects;
using Engine.Graphics;

namespace Kestrun.Whirlix.Fx;

/// <summary>Pale arcs that fly round the widest part of the whirlix, so that the eye reads its spin.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class SpinArcs : Renderer, ILateUpdate
{
    private const int Steps = 14;

    /// <summary>Spin in degrees a second from which on the arcs are there, and from which on they are strongest.</summary>
    private const float FirstRate = 200;
    private const float FullRate = 780;

    private static readonly Material White = EffectMaterials.Ribbon();

    /// <summary>All in degrees but the distance from the whirlix.</summary>
    private static readonly (float Start, float Length, float Gap)[] Arcs = [(0, 78, 0.12f), (150, 70, 0.2f), (262, 80, 0.28f)];

    private readonly VertexStream<RibbonVertex> ribbons = new(RibbonVertex.Layout);
    private WhirlixController whirlix = null!;

    /// <summary>Tricks turn it, and the arcs with it.</summary>
    private Transform model = null!;
    /// <summary>
    /// Radius and height stay 0 until the first spinning phase has been measured.
    /// </summary>
    private float radius;
    private float height;
    private float turned;

    public SpinArcs()
    {
        Material = White;
        ShadowCasting = ShadowCasting.Off;
    }

    public override Bounds Bounds => Bounds.FromCenter(Center, new Vector3(radius + 0.3f) * 2);

    private Vector3 Center => model.Position + (model.Up * height);

    /// <summary>
    /// Halfway between the rates, at 490 degrees a second, this gives 0.325; 0.65 is the peak.
    /// Submit skips drawing at 0, so a disassembled whirlix has no arcs.
    /// </summary>
    private float Strength => whirlix.IsDisassembled
        ? 0
        : 0.65f * Numbers.InverseLerp(FirstRate, FullRate, whirlix.VisualSpinDegreesPerSecond);

    /// <summary>
    /// Wrapped into one turn, so the angle doesn't grow over a long run and lose precision.
    /// </summary>
    public void LateUpdate() => turned = Numbers.Repeat(turned + (whirlix.VisualSpinDegreesPerSecond * World.Clock.Delta), 360);

    protected override void Submit(DrawList draws)
    {
        if (Strength <= 0)
            return;

        // Each step is a quad of four corners, so this takes 3 * 14 * 4 = 168 vertices, and each
        // arc fills its own slice of 56.
        var vertices = ribbons.Write(Arcs.Length * Steps * 4);
        for (var i = 0; i < Arcs.Length; i++)
            Draw(Arcs[i], vertices.Slice(i * Steps * 4, Steps * 4));

        draws.Add(ribbons, 0, White, Matrix4x4.Identity);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        model = whirlix.GetMotionOffsetPivot();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        whirlix.PhaseChanged += Measure;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        whirlix.PhaseChanged -= Measure;
    }

    /// <summary>Upgrades may have made the whirlix wider.</summary>
    private void Measure(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        // Starts from nothing each time, so that a narrower build can shrink the arcs again.
        // Height follows whichever part set the radius last.
        radius = 0;
        foreach (var part in model.Object.GetAllInChildren<MeshRenderer>())
        {
            var (size, center) = (part.Bounds.Extents, part.Bounds.Center);
            if (part.IsSeen && size.X > radius)
                (radius, height) = (size.X, center.Y - Transform.Position.Y);
        }
    }

    private void Draw((float Start, float Length, float Gap) arc, Span<RibbonVertex> vertices)
    {
        // Corners 0 and 1 are the inner and outer ones at the start of the step, 2 and 3 the outer
        // and inner ones at its end. That order runs around the quad; swapping the last two would
        // make its sides cross.
        for (var i = 0; i < Steps; i++)
        {
            (vertices[i * 4], vertices[(i * 4) + 1]) = Edge(arc, i / (float)Steps);
            (vertices[(i * 4) + 3], vertices[(i * 4) + 2]) = Edge(arc, (i + 1) / (float)Steps);
        }
    }

    /// <summary>Pointed at both ends, and fading towards its tail.</summary>
    private (RibbonVertex Inner, RibbonVertex Outer) Edge((float Start, float Length, float Gap) arc, float along)
    {
        // With turned at 10, the middle of the first arc lies at 10 + 0 + 78 * 0.5 = 49 degrees.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turned + arc.Start + (arc.Length * along)));
        var outwards = model.TransformDirection(new Vector3(sin, 0, cos));
        var color = (Color32)(Color.White with { A = Strength * along });
        // The sine makes the half width 0 at both ends and 0.09 in the middle, while the alpha
        // above rises from 0 at the start to full strength at the end.
        var (middle, half) = (radius + arc.Gap, 0.09f * MathF.Sin(MathF.PI * along));
        return (
            new RibbonVertex(Center + (outwards * (middle - half)), color, new Vector2(0, along)),
            new RibbonVertex(Center + (outwards * (middle + half)), color, new Vector2(1, along)));
    }
}
