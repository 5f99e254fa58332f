/*
 * Picks on the processor the tufts that one pass sees and hands them over in at most two instanced
 * draws. Render empties the lists fine and coarse, then gives Collect the cells that are near
 * enough and in view. Collect sorts their tufts by distance into one list or the other.
 */
namespace Engine.Graphics;

/// <summary>Collects the tufts for every picture anew, so that grass which is hidden or far away costs next to nothing.</summary>
internal sealed class UniversalGrassRenderer(GrassCell[] cells, GrassReach reach, Mesh mesh) : IGrassRenderer
{
    private readonly GrassKind kind = cells[0].Kind;
    private readonly InstanceData<GrassTuft> fine = new(GrassTuft.Layout);
    private readonly InstanceData<GrassTuft> coarse = new(GrassTuft.Layout);

    public int VisibleCount => fine.Count + coarse.Count;

    public void Render(DrawList draws, Material material, ShaderValues overrides)
    {
        fine.Write(0);
        coarse.Write(0);
        var (eye, farthest) = (draws.CameraToWorld.Translation, reach.Detail.ReachIn(draws).All);
        foreach (var cell in cells)
        {
            // Most cells are too far away, which is quicker to tell than whether they are in view.
            var nearest = cell.Bounds.DistanceTo(eye);
            if (nearest < farthest && draws.SeesStanding(cell.Bounds))
                Collect(cell, nearest, draws);
        }

        if (fine.Count > 0)
            draws.AddInstanced(mesh, GrassBlades.Fine, material, fine, overrides);

        if (coarse.Count > 0)
            draws.AddInstanced(mesh, GrassBlades.Coarse, material, coarse, overrides);
    }

    public void Release()
    {
        fine.Release();
        coarse.Release();
    }

    private void Collect(GrassCell cell, float nearest, DrawList draws)
    {
        var (eye, view) = (draws.CameraToWorld.Translation, draws.Frustum);
        // In a shadow pass fineReach is 0, so every tuft goes to coarse.
        var (farthest, fineReach) = reach.Detail.ReachIn(draws);
        var tufts = cell.Tufts;
        var missing = cell.Missing;
        var scale = reach.ScaleOf(cell);
        for (var i = 0; i < tufts.Length; i++)
        {
            var tuftReach = reach.Of(i, scale);
            // Reach falls with the index and no tuft is nearer than the bounds, so the rest of the
            // cell can't be seen either.
            if (tuftReach <= nearest)
                return;

            ref readonly var tuft = ref tufts[i];
            var away = Vector3.Distance(eye, tuft.Position);
            if (away >= MathF.Min(tuftReach, farthest) || !view.Contains(tuft.Position, GrassTuft.Radius))
                continue;

            // With a reach of 40 m, a tuft 35 m away gets (40 - 35) / 10, half its height, and the
            // full one from 30 m inwards. For mown ones that is a share of the stubble height.
            var height = GrassReach.Growth(tuftReach, away) * float.Lerp(tuft.Height, kind.StubbleHeight, missing[i] / (float)byte.MaxValue);
            (away < fineReach ? fine : coarse).Add(tuft.As(height, missing[i]));
        }
    }
}
