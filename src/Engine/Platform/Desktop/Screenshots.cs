using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine.Platform.Desktop;

/// <summary>Takes the pictures that the command line asks for, each from the first frame at its time.</summary>
internal sealed unsafe class Screenshots(GameHost host, GraphicsContext context)
{
    private readonly List<Shot> missing = [.. host.Options.Shots];

    public bool AreAllTaken => missing.Count == 0;

    /// <summary>Call it when the frame is drawn and not yet shown. True when there was something to take.</summary>
    public bool TakeDue(IFrameRenderer renderer)
    {
        var before = missing.Count;
        for (var i = missing.Count - 1; i >= 0; i--)
        {
            if (!host.IsDue(missing[i].Seconds))
                continue;

            renderer.Finish();
            Save(missing[i].File);
            missing.RemoveAt(i);
        }

        return missing.Count < before;
    }

    /// <summary>False, with a line in the log, when the run ended before a picture was due.</summary>
    public bool AreComplete()
    {
        foreach (var shot in missing)
            Log.Error($"The run ended before {shot.Seconds} s; {shot.File} was not taken.");

        return AreAllTaken;
    }

    private void Save(string path)
    {
        var format = new SKImageInfo(host.Screen.Width, host.Screen.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var read = new SKBitmap(format);
        var gl = GL.GetApi(context.GetProcAddress);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.ReadPixels(0, 0, (uint)format.Width, (uint)format.Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)read.GetPixels());

        // OpenGL's first row is the lowest.
        using var upright = new SKBitmap(format);
        using (var canvas = new SKCanvas(upright))
        {
            canvas.Scale(1, -1, 0, format.Height / 2f);
            canvas.DrawBitmap(read, 0, 0, SKSamplingOptions.Default);
        }

        using var file = Folders.CreateFile(path);
        upright.Encode(file, SKEncodedImageFormat.Png, 90);
    }
}
