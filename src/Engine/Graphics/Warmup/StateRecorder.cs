namespace Engine.Graphics;

/// <summary>
/// Writes down in which ways a device draws, for <see cref="ShaderWarmup"/>. What an earlier recording found stays, so that one file
/// covers several runs.
/// </summary>
internal sealed class StateRecorder(GraphicsDevice device, string file)
{
    private readonly SortedSet<string> known = new(File.Exists(file) ? File.ReadLines(file) : [], StringComparer.Ordinal);
    private readonly HashSet<(ShaderProgram, RenderState, RenderTarget?, VertexInput, bool, string)> seen = [];
    private string textures = "";

    /// <summary>A program got its values.</summary>
    public void Use(ShaderProgram program, params ReadOnlySpan<ShaderValues?> values) => textures = program.DescribeTextures(values);

    public void Draw(ShaderProgram program, VertexInput input)
    {
        if (!seen.Add((program, device.State, device.Target, input, input.IsBusy, textures)))
            return;

        var state = new GraphicsState(
            program.Name, string.Join(' ', program.Keywords), device.State, Placeholders.Describe(device.Target), input.Description, textures);
        if (known.Add(state.ToString()))
            File.WriteAllLines(file, known);
    }
}
