/*
 * Draws a meadow with a compute pass followed by one indirect draw. The constructor lays the tufts
 * of all cells one after another and uploads their places and reaches once. Render then sends
 * changed cuts, resets the draw arguments, runs the cull shader and queues the draw that takes its
 * instances from the visible buffer. Tufts, reaches and cuts share one index: the cell's entry in
 * firstTufts plus the tuft's place in the cell.
 */
namespace Engine.Graphics;

/// <summary>
/// Keeps the whole meadow on the graphics card, which chooses the tufts itself (grass-cull.glsl) and draws them in one go. The
/// processor only tells what was cut.
/// </summary>
internal sealed class ComputeGrassRenderer : IGrassRenderer
{
    public const string CullShader = "grass-cull";

    /// <summary>As in grass-cull.glsl.</summary>
    private const int GroupSize = 64;

    /// <summary>Shaders read what is cut as whole numbers, with a byte for each tuft. Each cell begins with a number of its own.</summary>
    private const int TuftsANumber = sizeof(uint);

    private static readonly ShaderProperty Sides = "_Sides";
    private static readonly ShaderProperty Farthest = "_Farthest";
    private static readonly ShaderProperty FineReach = "_FineReach";

    private readonly GrassCell[] cells;
    private readonly int[] firstTufts;
    /// <summary>
    /// The version of each cell when its bytes were last copied. It starts at 0 like the bytes in
    /// missing, so a cell still at version 0 is not copied.
    /// </summary>
    private readonly int[] versions;
    private readonly byte[] missing;
    private readonly Mesh mesh;
    private readonly GrassDetail detail;
    private readonly DrawArguments[] nothing;
    private readonly Vector4[] sides = new Vector4[3];
    private readonly ShaderBuffer tufts;
    private readonly ShaderBuffer reaches;
    private readonly ShaderBuffer cuts;
    private readonly ShaderBuffer visible;
    private readonly ShaderBuffer arguments;
    private readonly ComputedInstances instances;
    private readonly Material cull;

    public ComputeGrassRenderer(GrassCell[] cells, GrassReach reach, Mesh mesh)
    {
        (this.cells, this.mesh, detail) = (cells, mesh, reach.Detail);
        versions = new int[cells.Length];
        firstTufts = new int[cells.Length];
        var room = 0;
        for (var i = 0; i < cells.Length; i++)
        {
            // Each cell is rounded up to a multiple of four: with cells of 5 and 8 tufts, the
            // second starts at 8 and the room ends at 16. Otherwise two cells could share a number
            // in the cuts.
            firstTufts[i] = room;
            room += (cells[i].Count + TuftsANumber - 1) / TuftsANumber * TuftsANumber;
        }

        missing = new byte[room];
        (tufts, reaches) = (new ShaderBuffer(room * GrassTuft.Layout.Stride), new ShaderBuffer(room * sizeof(float)));
        (cuts, visible) = (new ShaderBuffer(room), new ShaderBuffer(room * GrassTuft.Layout.Stride));
        Upload(reach, room);

        // The coarse ones are written from the end of the buffer towards the fine ones.
        nothing = [DrawArguments.For(mesh, GrassBlades.Fine), DrawArguments.For(mesh, GrassBlades.Coarse) with { FirstInstance = (uint)room }];
        arguments = new ShaderBuffer(DrawArguments.Size * nothing.Length);
        instances = new ComputedInstances(visible, GrassTuft.Layout);
        // Needs at least one cell, as the stubble height of the first goes for the whole meadow.
        cull = new Material(CullShader)
            .Set("Tufts", tufts).Set("Reaches", reaches).Set("Cuts", cuts).Set("Visible", visible).Set("Arguments", arguments)
            .Set("_StubbleHeight", cells[0].Kind.StubbleHeight);
    }

    public void Render(DrawList draws, Material material, ShaderValues overrides)
    {
        TellCuts();
        // The cull shader is given this buffer too, so the starting arguments must be back in it
        // before each Compute.
        arguments.SetData<DrawArguments>(nothing);
        draws.Frustum.GetSides(sides);
        var (farthest, fineReach) = detail.ReachIn(draws);
        cull.Set(Farthest, farthest).Set(FineReach, fineReach).Values.Set(Sides, sides);
        // Rounds up to whole groups: a room of 132 gives 195 / 64 = 3, where rounding down would
        // leave out the last 4 places.
        draws.Compute(cull, (missing.Length + GroupSize - 1) / GroupSize);
        draws.AddIndirect(mesh, material, arguments, overrides, instances);
    }

    public void Release()
    {
        foreach (var buffer in (ReadOnlySpan<ShaderBuffer>)[tufts, reaches, cuts, visible, arguments])
            buffer.Release();
    }

    private void Upload(GrassReach reach, int room)
    {
        // Places that only fill up a cell keep an empty tuft and a distance of 0.
        var (places, distances) = (new GrassTuft[room], new float[room]);
        for (var i = 0; i < cells.Length; i++)
        {
            var (first, scale) = (firstTufts[i], reach.ScaleOf(cells[i]));
            cells[i].Tufts.CopyTo(places.AsSpan(first));
            for (var tuft = 0; tuft < cells[i].Count; tuft++)
                distances[first + tuft] = reach.Of(tuft, scale);
        }

        tufts.SetData<GrassTuft>(places);
        reaches.SetData<float>(distances);
    }

    private void TellCuts()
    {
        var changed = false;
        for (var i = 0; i < cells.Length; i++)
        {
            if (versions[i] == cells[i].Version)
                continue;

            versions[i] = cells[i].Version;
            cells[i].Missing.CopyTo(missing.AsSpan(firstTufts[i]));
            changed = true;
        }

        // However many cells changed, the whole array is sent once; if none did, nothing is.
        if (changed)
            cuts.SetData<byte>(missing);
    }
}
