/*
 * Draws ImGui's finished frame with the engine's own device. Draw does nothing without a frame;
 * otherwise it rereads the letter texture if the letter size has changed, then Upload joins all
 * command lists into one vertex stream with one index array. DrawCommand then draws each command
 * as a range of those indices, so both must walk the lists in the same order.
 */
using Engine.Graphics;
using ImGuiNET;

namespace Engine.UI;

/// <summary>Draws the debug windows; add <see cref="Draw"/> to the renderer's overlays, last.</summary>
public sealed class DebugWindowsRenderer(DebugWindows windows, ShaderLibrary shaders)
{
    private static readonly RenderState State = new(BlendMode.Alpha, CullMode.None, DepthTest: false, DepthWrite: false);

    private readonly ShaderValues values = new();
    private readonly VertexStream<UiVertex> stream = new(UiVertex.Layout, quads: false);
    private readonly ShaderProgram program = shaders.Get("interface");
    private int[] indices = [];
    private Texture? letters;
    private float letterSize;

    public void Draw(GraphicsDevice device)
    {
        if (!windows.HasFrame)
            return;

        var data = ImGui.GetDrawData();
        if (letterSize != windows.LetterSize)
            (letters, letterSize) = (ReadLetters(), windows.LetterSize);

        Upload(data);
        device.State = State;
        // Scale in the first two numbers, offset in the last two: at a width of 1920, x = 960
        // gives 960 * 2 / 1920 - 1 = 0. The negative height turns y over, as ImGui counts it
        // downwards.
        values.Set("_Window", new Vector4(2f / device.ScreenSize.Width, -2f / device.ScreenSize.Height, -1, 1));
        values.Set("_Atlas", letters!);
        device.Use(program, values);
        var first = 0;
        for (var i = 0; i < data.CmdListsCount; i++)
        {
            var list = data.CmdListsRange[i];
            for (var j = 0; j < list.CmdBuffer.Size; j++)
                DrawCommand(device, list.CmdBuffer[j], first);

            // A command's IdxOffset counts from the start of its own list, so the indices of all
            // earlier lists are added.
            first += list.IdxBuffer.Size;
        }

        device.Scissor = null;
    }

    private void DrawCommand(GraphicsDevice device, ImDrawCmdPtr command, int first)
    {
        var clip = command.ClipRect;
        var (width, height) = ((int)(clip.Z - clip.X), (int)(clip.W - clip.Y));
        if (width <= 0 || height <= 0)
            return;

        // The scissor's y counts from the bottom: in a height of 1080, a clip from 100 to 300
        // starts at 780 and is 200 high.
        device.Scissor = new PixelRect((int)clip.X, device.ScreenSize.Height - (int)clip.W, width, height);
        device.Draw(stream, new SubMesh(first + (int)command.IdxOffset, (int)command.ElemCount));
    }

    /// <summary>ImGui's vertices have the very form of ours.</summary>
    private unsafe void Upload(ImDrawDataPtr data)
    {
        var vertices = stream.Write(data.TotalVtxCount);
        if (indices.Length < data.TotalIdxCount)
            indices = new int[data.TotalIdxCount * 2];

        var (vertex, index) = (0, 0);
        for (var i = 0; i < data.CmdListsCount; i++)
        {
            var list = data.CmdListsRange[i];
            new ReadOnlySpan<UiVertex>((void*)list.VtxBuffer.Data, list.VtxBuffer.Size).CopyTo(vertices[vertex..]);
            // Each list numbers its vertices from 0. After a first list of 400 vertices, index 3
            // of the second becomes 403.
            foreach (var each in new ReadOnlySpan<ushort>((void*)list.IdxBuffer.Data, list.IdxBuffer.Size))
                indices[index++] = vertex + each;

            vertex += list.VtxBuffer.Size;
        }

        stream.SetIndices(indices.AsSpan(0, index));
    }

    private static unsafe Texture2D ReadLetters()
    {
        ImGui.GetIO().Fonts.GetTexDataAsRGBA32(out byte* pixels, out var width, out var height);
        return Texture2D.FromPixels(width, height, new ReadOnlySpan<byte>(pixels, width * height * 4), mipmaps: false);
    }
}
