namespace Engine.Graphics;

/// <summary>
/// A way to draw. Drivers compile a shader anew for each: besides its text they look at how pixels meet those already there, into what
/// they go, how vertices are laid out and what kinds of textures are read. It is written as a line of text.
/// </summary>
/// <param name="Target">See <see cref="Placeholders"/>.</param>
/// <param name="Vertices">What each buffer holds; "each" marks what counts for a whole copy, "busy" where that is often elsewhere.</param>
/// <param name="Textures">By the names that the shader has for them.</param>
internal sealed record GraphicsState(string Shader, string Keywords, RenderState Render, string Target, string Vertices, string Textures)
{
    private const string Separator = " | ";

    public static GraphicsState Parse(string line)
    {
        var parts = line.Split(Separator);
        if (parts.Length != 6)
            throw new FormatException($"'{line}' has {parts.Length} parts, not 6.");

        var render = parts[2].Split(' ');
        return new GraphicsState(
            parts[0], parts[1],
            new RenderState(
                Enum.Parse<BlendMode>(render[0]), Enum.Parse<CullMode>(render[1]), DepthTest: render.Contains("test"),
                DepthWrite: render.Contains("write"), ColorWrite: !render.Contains("colourless")),
            parts[3], parts[4], parts[5]);
    }

    public override string ToString()
    {
        var render = $"{Render.Blend} {Render.Cull}{(Render.DepthTest ? " test" : "")}"
            + $"{(Render.DepthWrite ? " write" : "")}{(Render.ColorWrite ? "" : " colourless")}";
        return string.Join(Separator, Shader, Keywords, render, Target, Vertices, Textures);
    }
}
