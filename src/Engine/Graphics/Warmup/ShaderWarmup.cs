using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// Has shaders ready before something is first seen with them, a little in every frame: those that were recorded while somebody played,
/// from the first frame on, and those of materials as these are loaded. Where the processor draws, compiling one takes longer than several
/// frames. So other threads do it first when there is much to compile, and the driver then finds the result in its cache.
/// </summary>
internal sealed class ShaderWarmup : IDisposable
{
    private const double BudgetMs = 2;
    /// <summary>Each takes some 30 MB.</summary>
    private const int Helpers = 2;

    /// <summary>So long the driver may take to put into its cache what a helper has compiled.</summary>
    private const double CacheMs = 300;

    private static readonly string MeshVertices =
        $"{Placeholders.Describe(Mesh.Layout, perCopy: false)}, {Placeholders.Describe(InstanceMatrix.Layout, perCopy: true)}";

    private readonly RenderScene scene;
    private readonly ShaderLibrary shaders;
    private readonly MaterialPrograms programs;
    private readonly Placeholders placeholders;
    private Func<ISideContext?>? openSide;
    private readonly GraphicsState[] recorded;
    private readonly HashSet<WarmupJob> known = [];
    private readonly HashSet<WarmupJob> knownLooks = [];
    private readonly ConcurrentQueue<(WarmupJob Job, long Since)> ready = [];
    private readonly BlockingCollection<WarmupJob> waiting = [];
    private readonly List<ShaderHelper> helpers = [];
    private (bool, bool, bool, int, int) pipeline;

    public ShaderWarmup(GraphicsDevice device, RenderScene scene, ShaderLibrary shaders, MaterialPrograms programs, WarmStart? start)
    {
        this.scene = scene;
        this.shaders = shaders;
        this.programs = programs;
        this.openSide = device.Capabilities.IsSoftware ? start?.OpenSide : null;
        placeholders = new Placeholders(device);
        recorded = start is not null && File.Exists(start.Recording) ? [.. File.ReadLines(start.Recording).Select(GraphicsState.Parse)] : [];
    }

    /// <summary>To be called once a frame.</summary>
    /// <param name="samples">Of the picture that cameras draw; 0 when they draw on the window itself.</param>
    public void Run(int samples)
    {
        var settings = scene.Pipeline;
        var now = (settings.CornerLight || scene.Settings.CornerLight, settings.SoftShadows, settings.HasShadows, settings.ShadowCascades, samples);
        if (pipeline != now)
        {
            pipeline = now;
            foreach (var state in recorded)
            {
                if (JobFor(state, samples, isRecorded: true) is { } job)
                    Announce(job);
            }
        }

        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < BudgetMs)
        {
            // Not at a usual start, which finds all in the caches.
            if (shaders.HasCompiled && openSide is not null && !ready.IsEmpty)
                CallHelpers(openSide);

            if (ready.TryPeek(out var next) && IsCached(next.Since) && ready.TryDequeue(out next))
            {
                scene.Uploads.ShadersReady++;
                // From the cache the driver has the rest quickly enough, and a frame in play has no time to spare.
                if (helpers.Count == 0 || (next.Job.IsRecorded && !scene.Uploads.IsPlaying))
                    next.Job.Draw(shaders, placeholders);
            }
            else if (scene.Uploads.TakeMaterial() is { } material)
            {
                Announce(material, samples);
            }
            else
            {
                return;
            }
        }
    }

    public void Dispose()
    {
        // Nobody needs what is left.
        while (waiting.TryTake(out _))
        {
        }

        waiting.CompleteAdding();
        foreach (var helper in helpers)
            helper.Dispose();
    }

    private bool IsCached(long since) => helpers.Count == 0 || Stopwatch.GetElapsedTime(since).TotalMilliseconds > CacheMs;

    private void CallHelpers(Func<ISideContext?> open)
    {
        // Once is enough, whether they come or not.
        openSide = null;
        for (var i = 0; i < Helpers; i++)
        {
            if (open() is { } context)
                helpers.Add(new ShaderHelper(context, shaders, waiting, ready));
        }

        for (var i = ready.Count; i > 0 && helpers.Count > 0 && ready.TryDequeue(out var next); i--)
            waiting.Add(next.Job);
    }

    private void Announce(Material material, int samples)
    {
        var own = string.Join(' ', material.Keywords);
        var textures = material.Values.DescribeTextures();
        foreach (var pass in (ReadOnlySpan<ShaderPass>)[ShaderPass.Lit, ShaderPass.LitWithoutShadows, ShaderPass.ShadowMap])
        {
            var isShadow = pass == ShaderPass.ShadowMap;
            if (isShadow && !(material.CastsShadows && scene.Pipeline.HasShadows))
                continue;

            var render = new RenderState(material.Blend, material.Cull, material.DepthTest, material.DepthWrite, ColorWrite: !isShadow);
            var state = new GraphicsState(
                material.Shader, isShadow && material.ThrowsWholeShadow ? "" : own, pass, render, isShadow ? Placeholders.ShadowMap : Placeholders.Screen, MeshVertices,
                pass == ShaderPass.Lit ? $"{textures}, {ShadowMap.Description}" : textures);
            if (JobFor(state, samples, isRecorded: false) is { } job && !knownLooks.Contains(job.Look))
                Announce(job);
        }
    }

    private void Announce(WarmupJob job)
    {
        knownLooks.Add(job.Look);
        if (!known.Add(job))
            return;

        scene.Uploads.ShadersKnown++;
        if (helpers.Count > 0)
            waiting.Add(job);
        else
            ready.Enqueue((job, 0));
    }

    /// <summary>Null for a shader that isn't there; whoever draws something with it reports that.</summary>
    private WarmupJob? JobFor(GraphicsState state, int samples, bool isRecorded)
    {
        var own = state.Keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The level's sun may not be up yet.
        programs.SetPipeline("SHADOWS", scene.Pipeline.HasShadows);
        try
        {
            return new WarmupJob(state, string.Join(' ', shaders.FindKnown(state.Shader, programs.KeywordsFor(own, state.Pass))), samples, isRecorded);
        }
        catch (GraphicsException)
        {
            return null;
        }
    }
}
