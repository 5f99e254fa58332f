using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine.Graphics;

/// <summary>
/// Brings loaded meshes and pictures to the graphics card before they are seen, a little in every frame. Whatever is seen
/// earlier gets there when it is drawn, and may hold up that frame. May be used from any thread.
/// </summary>
public sealed class UploadQueue
{
    private const double BudgetMs = 2;

    private readonly ConcurrentQueue<Action<GraphicsDevice>> waiting = [];
    private readonly ConcurrentQueue<Material> materials = [];

    /// <summary>Ways to draw whose shaders are ready, and all that were asked for so far.</summary>
    public int ShadersReady { get; internal set; }

    public int ShadersKnown { get; internal set; }

    /// <summary>The share of these and of the shaders of loaded materials that is ready, 0 to 1.</summary>
    public float Coverage => ShadersKnown + materials.Count is > 0 and var all ? ShadersReady / (float)all : 1;

    /// <summary>Set by the renderer. Without one the queue would only grow, so it takes nothing.</summary>
    internal bool IsServed { get; set; }

    /// <summary>Further calls do nothing.</summary>
    public void Add(Mesh mesh)
    {
        if (!IsServed || mesh.IsAnnounced)
            return;

        mesh.IsAnnounced = true;
        Add(device =>
        {
            if (mesh.Share(device.Meshes) is null)
                mesh.Prepare(device);
        });
    }

    public void Add(Texture texture) => Add(device => texture.Prepare(device));

    /// <summary>Its shader is made ready, which can take longer than a whole frame. Further calls do nothing until its keywords change.</summary>
    public void Add(Material material)
    {
        if (!IsServed || material.AnnouncedVersion == material.KeywordVersion)
            return;

        material.AnnouncedVersion = material.KeywordVersion;
        materials.Enqueue(material);
    }

    /// <summary>The next whose shader is to be made ready.</summary>
    internal Material? TakeMaterial() => materials.TryDequeue(out var material) ? material : null;

    internal void Add(Action<GraphicsDevice> upload)
    {
        if (IsServed)
            waiting.Enqueue(upload);
    }

    /// <summary>Called once a frame by whoever draws.</summary>
    internal void Run(GraphicsDevice device)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < BudgetMs && waiting.TryDequeue(out var upload))
            upload(device);
    }
}
