/*
 * Draws the interface's quads to the device in as few calls as their runs allow. Draw first lets
 * the painter refresh, so that quads, runs and version belong together, then uploads the vertices
 * if the version has changed, and issues one draw for each run. Use sets the page and mask of a
 * run before its draw; both share one set of shader values.
 */
using Engine.Graphics;

namespace Engine.UI;

/// <summary>Draws the interface over the finished picture; add <see cref="Draw"/> to the renderer's overlays.</summary>
public sealed class InterfaceRenderer
{
    private static readonly ShaderProperty Window = "_Window";
    private static readonly ShaderProperty AtlasPage = "_Atlas";
    private static readonly ShaderProperty MaskPage = "_Mask";
    private static readonly ShaderProperty MaskU = "_MaskU";
    private static readonly ShaderProperty MaskV = "_MaskV";
    private static readonly ShaderProperty MaskArea = "_MaskArea";

    private readonly UserInterface ui;
    private readonly ShaderProgram plain;
    private readonly ShaderProgram masked;
    private readonly ShaderValues values = new();
    private readonly VertexStream<UiVertex> stream = new(UiVertex.Layout);
    private int version;

    public InterfaceRenderer(UserInterface ui, ShaderLibrary shaders)
    {
        this.ui = ui;
        plain = shaders.Get("interface");
        masked = shaders.Get("interface", "MASK");
    }

    public void Draw(GraphicsDevice device)
    {
        ui.Painter.Refresh();
        var quads = ui.Painter.Quads;
        if (version != ui.Painter.Version)
        {
            version = ui.Painter.Version;
            quads.Vertices.CopyTo(stream.Write(quads.Count));
        }

        device.State = RenderState.Interface;
        // Scale in x and y, offset in z and w: at a width of 1920, pixel 960 gives 960 * 2 / 1920
        // - 1 = 0.
        values.Set(Window, new Vector4(2f / device.ScreenSize.Width, 2f / device.ScreenSize.Height, -1, -1));
        var runs = quads.Runs;
        for (var i = 0; i < runs.Length; i++)
        {
            // A run stores only its first vertex, so it ends where the next begins, the last one
            // at the vertex count. Four vertices make six indices: vertices 8 to 20 become start
            // 12 and count 18.
            var end = i + 1 < runs.Length ? runs[i + 1].First : quads.Count;
            Use(device, runs[i]);
            device.Draw(stream, new SubMesh(runs[i].First / 4 * 6, (end - runs[i].First) / 4 * 6));
        }
    }

    private void Use(GraphicsDevice device, in QuadRun run)
    {
        values.Set(AtlasPage, run.Page);
        if (run.Mask is { } mask)
        {
            values.Set(MaskPage, mask.Page);
            values.Set(MaskU, mask.ToU);
            values.Set(MaskV, mask.ToV);
            values.Set(MaskArea, mask.Area);
        }

        device.Use(run.Mask is null ? plain : masked, values);
    }
}
