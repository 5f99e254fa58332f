namespace Engine.Graphics;

/// <summary>
/// Writes down in which ways a device draws, for <see cref="ShaderWarmup"/>. What an earlier recording found stays, so that one file
/// covers the levels and quality tiers of several runs.
/// </summary>
internal sealed class StateRecorder(GraphicsDevice device, string file)
{
    private readonly HashSet<string> known = File.Exists(file) ? [.. File.ReadLines(file)] : [];
    private readonly HashSet<(ShaderProgram, RenderState, RenderTarget?, VertexInput, string)> seen = [];
    private string textures = "";

    /// <summary>A program got its values.</summary>
    public void Use(ShaderProgram program, params ReadOnlySpan<ShaderValues?> values) => textures = program.DescribeTextures(values);

    public void Draw(ShaderProgram program, VertexInput input)
    {
        if (!seen.Add((program, device.State, device.Target, input, textures)))
            return;

        var (keywords, pass) = MaterialPrograms.Split(program.Keywords);
        var state = new GraphicsState(
            program.Name, keywords, pass, device.State, Placeholders.Describe(device.Target), input.Description, textures);
        if (known.Add(state.ToString()))
            File.AppendAllText(file, state + "\n");
    }
}
