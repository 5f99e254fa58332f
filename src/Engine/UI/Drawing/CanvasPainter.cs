namespace Engine.UI;

/// <summary>
/// Keeps the quads of the whole interface ready for drawing. A frame without changes costs a walk over the tree;
/// after a change only the graphics concerned build their quads anew, and the list is put together again.
/// </summary>
internal sealed class CanvasPainter(UserInterface ui)
{
    private NodeState[] states = [];
    private int treeVersion = -1;
    private int revision = -1;

    public QuadList Quads { get; } = new();

    /// <summary>Grows when <see cref="Quads"/> has changed.</summary>
    public int Version { get; private set; }

    public void Refresh()
    {
        ui.FollowWindow();
        ui.Tree.Refresh();
        if (!CheckNodes())
            return;

        Paint();
        if (ui.ForgetPixelsWhenFull())
            Paint();

        ui.PaintPixels();
    }

    private void Paint()
    {
        Version++;
        revision = ui.Revision;
        Quads.Clear();
        var nodes = ui.Tree.Nodes;
        for (var i = 0; i < nodes.Length; i++)
            states[i].Inside = CutInside(nodes[i]);

        foreach (var index in ui.Tree.DrawOrder)
        {
            if (states[index].Alpha > 0)
                PaintGraphic(nodes[index], ref states[index]);
        }
    }

    /// <summary>Brings the inherited state of all nodes up to date and tells whether anything looks different.</summary>
    private bool CheckNodes()
    {
        var nodes = ui.Tree.Nodes;
        var changed = treeVersion != ui.Tree.Version || revision != ui.Revision;
        if (treeVersion != ui.Tree.Version)
        {
            treeVersion = ui.Tree.Version;
            if (states.Length < nodes.Length)
                states = new NodeState[nodes.Length * 2];

            Array.Clear(states);
        }

        for (var i = 0; i < nodes.Length; i++)
            changed |= CheckNode(nodes[i], ref states[i]);

        return changed;
    }

    private bool CheckNode(in CanvasNode node, ref NodeState state)
    {
        var alpha = node.Parent < 0 ? 1 : states[node.Parent].Alpha;
        if (node.Group is { } group)
            alpha *= Numbers.Clamp01(group.Alpha);

        var version = node.Transform.Version;
        var moved = version != state.TransformVersion && state.IsKnown;
        // One more painting after the last movement puts everything back on whole pixels.
        var changed = alpha != state.Alpha || moved || state.IsMoving;
        (state.Alpha, state.TransformVersion, state.IsMoving, state.IsKnown) = (alpha, version, moved, true);
        if (node.RectMask is { } mask && mask.Rect.Version != state.MaskVersion)
        {
            state.MaskVersion = mask.Rect.Version;
            changed = true;
        }

        return changed || (alpha > 0 && !state.IsOutside && node.Graphic?.NeedsPainting == true);
    }

    private MaskCut CutInside(in CanvasNode node)
    {
        var cut = node.Parent < 0 ? MaskCut.None : states[node.Parent].Inside;
        if (node.RectMask is { } rect)
            cut = cut.And(PixelBounds(rect.Rect, 0));

        return node.ShapeMask is { } mask ? cut.And(PixelBounds(mask.Rect, 0)) with { Shape = mask.Prepare() } : cut;
    }

    private void PaintGraphic(in CanvasNode node, ref NodeState state)
    {
        var graphic = node.Graphic!;
        var cut = node.Parent < 0 ? MaskCut.None : states[node.Parent].Inside;
        // Outlines and shadows reach over the rectangle.
        state.IsOutside = !cut.Overlaps(PixelBounds(graphic.Rect, 60));
        if (state.IsOutside)
            return;

        graphic.Refresh();
        var toPixels = PixelMatrix(node.Transform, state.IsMoving);
        var (tint, alpha) = ((Vector4)graphic.Tint, state.Alpha * graphic.Tint.A);
        PaintRuns(graphic.Mesh.Quads, toPixels, Vector4.Min(tint, Vector4.One) * new Vector4(new Vector3(alpha), state.Alpha), cut);

        // No pixel is multiplied by more than 1. What the tint has above that is drawn again, and without alpha it adds to what is there.
        var light = Vector4.Max(tint - Vector4.One, Vector4.Zero) with { W = 0 };
        if (light != Vector4.Zero)
            PaintRuns(graphic.Mesh.Quads, toPixels, light * alpha, cut);
    }

    private void PaintRuns(QuadList from, in Matrix3x2 toPixels, Vector4 tint, in MaskCut cut)
    {
        var runs = from.Runs;
        for (var i = 0; i < runs.Length; i++)
        {
            var end = i + 1 < runs.Length ? runs[i + 1].First : from.Count;
            Quads.Begin(runs[i].Page, cut.Shape);
            PaintQuads(from.Vertices[runs[i].First..end], toPixels, tint, cut);
        }
    }

    private void PaintQuads(ReadOnlySpan<UiVertex> from, in Matrix3x2 toPixels, Vector4 tint, in MaskCut cut)
    {
        var start = Quads.Count;
        for (var i = 0; i < from.Length; i += 4)
        {
            if (IsSeen(from.Slice(i, 4)))
                PaintQuad(from.Slice(i, 4), toPixels, tint);
        }

        if (cut != MaskCut.None)
            cut.Apply(Quads, start);
    }

    /// <summary>What only waits for a finger has no colour. Where the processor draws, each of its pixels would still cost time.</summary>
    private static bool IsSeen(ReadOnlySpan<UiVertex> quad) =>
        quad[0].Color != default || quad[1].Color != default || quad[2].Color != default || quad[3].Color != default;

    private void PaintQuad(ReadOnlySpan<UiVertex> from, in Matrix3x2 toPixels, Vector4 tint)
    {
        var to = Quads.Add(1);
        for (var i = 0; i < from.Length; i++)
        {
            ref readonly var vertex = ref from[i];
            var color = tint == Vector4.One ? vertex.Color : (Color32)((Color)vertex.Color * (Color)tint);
            to[i] = new UiVertex(Vector2.Transform(vertex.Position, toPixels), vertex.Uv, color);
        }
    }

    /// <summary>From a graphic's own pixels, seen from its pivot, to those of the window.</summary>
    private Matrix3x2 PixelMatrix(Transform transform, bool isMoving)
    {
        var world = transform.LocalToWorld;
        var origin = ui.Space.ToPixels(new Vector2(world.M41, world.M42));
        var stretch = ui.Space.PixelsPerUnit / ui.PaintedScale;
        var isUpright = MathF.Abs(world.M11 - 1) + MathF.Abs(world.M22 - 1) + MathF.Abs(world.M12) + MathF.Abs(world.M21) < 1e-4f;
        // What stands still stands on whole pixels, where it is sharp; what moves would stutter there.
        if (isUpright && !isMoving && stretch == 1)
            return Matrix3x2.CreateTranslation(MathF.Round(origin.X), MathF.Round(origin.Y));

        return new Matrix3x2(world.M11 * stretch, world.M12 * stretch, world.M21 * stretch, world.M22 * stretch, origin.X, origin.Y);
    }

    private Rect PixelBounds(UiRect rect, float margin)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetWorldCorners(corners);
        var min = Vector2.Min(Vector2.Min(corners[0], corners[1]), Vector2.Min(corners[2], corners[3]));
        var max = Vector2.Max(Vector2.Max(corners[0], corners[1]), Vector2.Max(corners[2], corners[3]));
        min = ui.Space.ToPixels(min - new Vector2(margin));
        max = ui.Space.ToPixels(max + new Vector2(margin));
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    private struct NodeState
    {
        public float Alpha;
        public int TransformVersion;
        public int MaskVersion;
        public bool IsKnown;
        public bool IsMoving;

        /// <summary>Lies outside its masks, so its changes don't show.</summary>
        public bool IsOutside;

        /// <summary>What the masks leave of the objects below.</summary>
        public MaskCut Inside;
    }
}
