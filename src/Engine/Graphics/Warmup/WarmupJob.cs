namespace Engine.Graphics;

/// <summary>A way to draw, with all the keywords that it has under the present settings.</summary>
/// <param name="IsRecorded">Somebody has seen it while he played, so it will be needed soon.</param>
/// <param name="Samples">Of the picture that cameras draw; 0 when they draw on the window itself.</param>
internal sealed record WarmupJob(GraphicsState State, string Keywords, int Samples, bool IsRecorded)
{
    /// <summary>The same for ways that differ only in their kinds of vertices and textures: most of the work is common to them.</summary>
    public WarmupJob Look => this with { IsRecorded = false, State = State with { Keywords = "", Pass = default, Vertices = "", Textures = "" } };

    public void Draw(ShaderLibrary shaders, Placeholders placeholders)
    {
        try
        {
            placeholders.Draw(shaders.Get(State.Shader, Keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries)), State, Samples);
        }
        catch (GraphicsException)
        {
            // Whoever draws something with it reports that.
        }
    }
}
