namespace Engine.Graphics;

/// <summary>Sends a sorted list to the graphics card in as few draws as possible.</summary>
internal sealed class DrawListPainter
{
    private readonly GraphicsDevice device;
    private readonly MaterialPrograms programs;
    private readonly GpuBuffer buffer;
    private InstanceMatrix[] matrices = new InstanceMatrix[256];

    public DrawListPainter(GraphicsDevice device, MaterialPrograms programs)
    {
        this.device = device;
        this.programs = programs;
        buffer = new GpuBuffer(device, GpuBufferKind.Vertices, stream: true);
    }

    /// <summary>Paints the part of a sorted list from one place up to another.</summary>
    public void Paint(DrawList list, int from, int to, ShaderValues globals)
    {
        if (from == to)
            return;

        UploadMatrices(list, from, to);
        for (var first = from; first < to;)
        {
            var end = first + 1;
            while (end < to && list.Sorted(first).JoinsWith(list.Sorted(end)))
                end++;

            Paint(list, first, end - first, (first - from) * InstanceMatrix.Layout.Stride, globals);
            first = end;
        }
    }

    private void UploadMatrices(DrawList list, int from, int to)
    {
        if (matrices.Length < to - from)
            matrices = new InstanceMatrix[(to - from) * 2];

        for (var i = from; i < to; i++)
            matrices[i - from] = list.Sorted(i).Matrix;

        buffer.SetData<InstanceMatrix>(matrices.AsSpan(0, to - from));
    }

    private void Paint(DrawList list, int first, int count, int matrixOffset, ShaderValues globals)
    {
        ref readonly var item = ref list.Sorted(first);
        var material = item.Material;
        if (programs.Get(material, item.Pass) is not { } program || item.Geometry.Prepare(device) is not { } input)
            return;

        device.State = new RenderState(material.Blend, item.Cull, material.DepthTest, material.DepthWrite, !list.IsShadowPass);
        if (item.Overrides is { } overrides)
            device.Use(program, overrides, material.Values, globals);
        else
            device.Use(program, material.Values, globals);

        device.BindVertexInput(input);
        var (source, layout, offset) = item.Instances is { } own
            ? (own.Prepare(device), own.Layout, 0)
            : (buffer, InstanceMatrix.Layout, matrixOffset);
        input.PointInstances(source, layout, offset);
        if (item.Arguments is { } arguments)
            device.DrawIndirect(input, arguments);
        else
            device.DrawIndexed(input, item.Geometry.GetSubMesh(item.SubMesh), item.Instances?.Count ?? count);
    }
}
