/*
 * Turns a range of a sorted draw list into draw calls. Each call to the public Paint puts the
 * range's matrices into one instance buffer, gathers equal neighbours into batches, and then draws
 * the batches in list order. Batches and commands hold only the current range, and their places
 * are counted from its start. The list must be sorted beforehand and stay unchanged meanwhile,
 * because batches refer to its items by sorted place.
 */
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Sends a sorted list to the graphics card in as few draws as possible.</summary>
internal sealed class DrawListPainter
{
    private readonly GraphicsDevice device;
    private readonly MaterialPrograms programs;
    private readonly GpuBuffer buffer;
    private readonly GpuBuffer commandBuffer;
    private readonly List<DrawArguments> commands = [];
    private readonly List<Batch> batches = [];
    private InstanceMatrix[] matrices = new InstanceMatrix[256];

    public DrawListPainter(GraphicsDevice device, MaterialPrograms programs)
    {
        this.device = device;
        this.programs = programs;
        buffer = new GpuBuffer(device, GpuBufferKind.Vertices, stream: true);
        commandBuffer = new GpuBuffer(device, GpuBufferKind.Commands, stream: true);
    }

    /// <summary>Paints the part of a sorted list from one place up to another.</summary>
    public void Paint(DrawList list, int from, int to, ShaderValues globals)
    {
        if (from == to)
            return;

        UploadMatrices(list, from, to);
        Collect(list, from, to);
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(batches))
            Paint(list, batch, (batch.First - from) * InstanceMatrix.Layout.Stride, globals);
    }

    private void UploadMatrices(DrawList list, int from, int to)
    {
        // The old contents needn't be kept, since the loop below rewrites each entry that is
        // uploaded. 300 items, for example, get an array of 600; entries past the range are
        // leftovers and stay out of the upload.
        if (matrices.Length < to - from)
            matrices = new InstanceMatrix[(to - from) * 2];

        for (var i = from; i < to; i++)
            matrices[i - from] = list.Sorted(i).Matrix;

        buffer.SetData<InstanceMatrix>(matrices.AsSpan(0, to - from));
    }

    /// <summary>Joins copies of a mesh, and then different meshes that look alike.</summary>
    private void Collect(DrawList list, int from, int to)
    {
        batches.Clear();
        commands.Clear();
        for (var first = from; first < to;)
        {
            // Only neighbours can join. With from = 10 and equal items at 10 to 12, end stops at
            // 13: three copies whose matrices begin at 0 in the buffer. The next run then begins
            // at 3.
            var end = first + 1;
            while (end < to && list.Sorted(first).JoinsWith(list.Sorted(end)))
                end++;

            ref readonly var item = ref list.Sorted(first);
            if (item.IsPlain && item.Geometry is Mesh mesh && mesh.Share(device.Meshes) is { } place)
                AddCommand(list, first, DrawArguments.For(mesh.GetSubMesh(item.SubMesh), place, end - first, first - from));
            else
                batches.Add(new Batch(first, end - first));

            first = end;
        }

        // Without compute support the commands stay in memory, and Paint hands them over from
        // there.
        if (commands.Count > 0 && device.Capabilities.Compute)
            commandBuffer.SetData<DrawArguments>(CollectionsMarshal.AsSpan(commands));
    }

    private void AddCommand(DrawList list, int first, in DrawArguments command)
    {
        // 36 indices drawn 10 times count as 120 triangles.
        var triangles = (int)(command.IndexCount / 3 * command.InstanceCount);
        var last = batches.Count > 0 ? batches[^1] : default;
        // A batch of plain copies has no commands, nor has the default, so neither can be
        // extended. The limit is tested before adding: with a limit of 1000, a batch of 900 still
        // takes 500 more, and only the next command opens a new one.
        if (last.Commands > 0 && last.Triangles < device.TrianglesAtOnce && list.Sorted(last.First).LooksLike(list.Sorted(first))
            && (device.Capabilities.Compute || StandTogether(list, last, first, command)))
            batches[^1] = last with { Commands = last.Commands + 1, Triangles = last.Triangles + triangles };
        else
            batches.Add(new Batch(first, Copies: 0) { FirstCommand = commands.Count, Commands = 1, Triangles = triangles });

        // Added last, because FirstCommand above must be the index that this command is about to
        // get. As only the last batch grows, the commands of a batch lie side by side.
        commands.Add(command);
    }

    /// <summary>Such as the land and the road: before OpenGL 4.3 only single meshes at the same place can be joined.</summary>
    private bool StandTogether(DrawList list, in Batch batch, int next, in DrawArguments command) =>
        command.InstanceCount == 1 && commands[batch.FirstCommand].InstanceCount == 1
        && list.Sorted(batch.First).Matrix == list.Sorted(next).Matrix;

    private void Paint(DrawList list, in Batch batch, int matrixOffset, ShaderValues globals)
    {
        ref readonly var item = ref list.Sorted(batch.First);
        var material = item.Material;
        // Without a program, or below without vertex input, the batch is left out and the others
        // are still drawn.
        if (programs.Get(material, item.Pass) is not { } program)
            return;

        var input = batch.Commands > 0 ? device.Meshes.Input : item.Geometry.Prepare(device);
        if (input is null)
            return;

        // Fading things blend whatever their material says; the shadow map and the depth pass of
        // fading things leave colours untouched.
        device.State = new RenderState(
            item.Pass == ShaderPass.LitFading ? BlendMode.Alpha : material.Blend, item.Cull, material.DepthTest,
            material.DepthWrite, ColorWrite: item.Pass is not (ShaderPass.ShadowMap or ShaderPass.DepthOfFading));
        if (item.Overrides is { } overrides)
            device.Use(program, overrides, material.Values, globals);
        else
            device.Use(program, material.Values, globals);

        device.BindVertexInput(input);
        if (batch.Commands > 0 && !device.Capabilities.Compute)
        {
            // The offset leads to the first item's matrix. Several commands share a batch here
            // only if their matrices are equal, so that one serves them all.
            input.PointInstances(buffer, InstanceMatrix.Layout, matrixOffset);
            device.DrawMany(input, CollectionsMarshal.AsSpan(commands).Slice(batch.FirstCommand, batch.Commands), batch.Triangles);
            return;
        }

        if (batch.Commands > 0)
        {
            // No offset here: each command carries the place of its own first matrix, and an
            // offset would be counted twice.
            input.PointInstances(buffer, InstanceMatrix.Layout, 0);
            device.DrawMany(input, commandBuffer, batch.FirstCommand, batch.Commands, batch.Triangles);
            return;
        }

        // Items with instance data of their own never join others, so their count comes from that
        // data and not from Copies.
        var (source, layout, offset) = item.Instances is { } own
            ? (own.Prepare(device), own.Layout, 0)
            : (buffer, InstanceMatrix.Layout, matrixOffset);
        input.PointInstances(source, layout, offset);
        if (item.Arguments is { } arguments)
            device.DrawIndirect(input, arguments);
        else
            device.DrawIndexed(input, item.Geometry.GetSubMesh(item.SubMesh), item.Instances?.Count ?? batch.Copies);
    }

    /// <summary>What one call draws: copies of one mesh, or what some of the commands say.</summary>
    private readonly record struct Batch(int First, int Copies)
    {
        /// <summary>
        /// Means something only while Commands is above zero.
        /// </summary>
        public int FirstCommand { get; init; }

        public int Commands { get; init; }

        public int Triangles { get; init; }
    }
}
