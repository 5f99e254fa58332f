namespace Engine.Graphics;

/// <summary>
/// A way to draw. Drivers compile a shader anew for each: besides its text they look at how pixels meet those already there, into what
/// they go, how vertices are laid out and what kinds of textures are read. It is written as a line of text.
/// </summary>
/// <param name="Keywords">Those of the material, in order. The switches of the pipeline join them when it is drawn.</param>
/// <param name="Target">See <see cref="Placeholders"/>.</param>
/// <param name="Vertices">What each buffer holds; "each" marks what counts for a whole copy.</param>
/// <param name="Textures">By the names that the shader has for them.</param>
internal sealed record GraphicsState(
    string Shader, string Keywords, ShaderPass Pass, RenderState Render, string Target, string Vertices, string Textures)
{
    private const string Separator = " | ";

    public static GraphicsState Parse(string line)
    {
        var parts = line.Split(Separator);
        if (parts.Length != 7)
            throw new FormatException($"'{line}' has {parts.Length} parts, not 7.");

        var render = parts[3].Split(' ');
        return new GraphicsState(
            parts[0], parts[1], Enum.Parse<ShaderPass>(parts[2]),
            new RenderState(
                Enum.Parse<BlendMode>(render[0]), Enum.Parse<CullMode>(render[1]), DepthTest: render.Contains("test"),
                DepthWrite: render.Contains("write"), ColorWrite: !render.Contains("colourless")),
            parts[4], parts[5], parts[6]);
    }

    public override string ToString()
    {
        var render = $"{Render.Blend} {Render.Cull}{(Render.DepthTest ? " test" : "")}{(Render.DepthWrite ? " write" : "")}{(Render.ColorWrite ? "" : " colourless")}";
        return string.Join(Separator, Shader, Keywords, Pass, render, Target, Vertices, Textures);
    }
}
