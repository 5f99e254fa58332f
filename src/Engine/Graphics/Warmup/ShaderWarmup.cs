using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// Has shaders ready before something is first seen with them, a little in every frame: first those that were recorded while somebody
/// played, then those of materials as these are loaded. Where the processor draws, compiling one takes longer than several frames. So
/// another thread does it first when there is much to compile, and the driver then finds the result in its cache.
/// </summary>
internal sealed class ShaderWarmup(
    GraphicsDevice device, RenderScene scene, ShaderLibrary shaders, MaterialPrograms programs, Func<ISideContext?>? openSide) : IDisposable
{
    private const double BudgetMs = 2;

    /// <summary>All of them together take less when they are in the driver's cache, as they are but for a first start.</summary>
    private const double CachedMs = 300;

    /// <summary>Like that of a <see cref="DrawList"/>.</summary>
    private readonly Material wholeShadow = new(Material.StandardShader);

    private readonly Placeholders placeholders = new(device, shaders);
    private readonly HashSet<GraphicsState> known = [];
    private readonly ConcurrentQueue<GraphicsState> waiting = [];
    private readonly ConcurrentQueue<GraphicsState> compiled = [];
    private ShaderHelper? helper;
    private string? recording;
    private TimeSpan spent;

    /// <summary>To be called once a frame.</summary>
    public void Run()
    {
        if (helper is { IsBusy: false })
        {
            // One that leaves something to do can't work at all, and neither could the next.
            if (!waiting.IsEmpty)
                openSide = null;

            DismissHelper();
        }

        if (recording != scene.Recording)
            Load(recording = scene.Recording);

        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < BudgetMs && PrepareNext())
        {
        }
    }

    public void Dispose()
    {
        // Nobody needs what is left.
        waiting.Clear();
        DismissHelper();
    }

    /// <returns>False when there is nothing to do now.</returns>
    private bool PrepareNext()
    {
        if (compiled.TryDequeue(out var state))
        {
            Draw(state);
        }
        else if (helper is not null)
        {
            return false;
        }
        else if (waiting.TryDequeue(out state))
        {
            var start = Stopwatch.GetTimestamp();
            Draw(state);
            spent += Stopwatch.GetElapsedTime(start);
            if (device.Capabilities.IsSoftware && spent.TotalMilliseconds > CachedMs)
                CallHelper();
        }
        else if (scene.Uploads.TakeMaterial() is { } material)
        {
            // The level's sun may not be up yet.
            programs.SetPipeline("SHADOWS", scene.Pipeline.HasShadows);
            programs.Get(material, ShaderPass.Lit);
            programs.Get(material, ShaderPass.LitWithoutShadows);
            if (material.CastsShadows && scene.Pipeline.HasShadows)
                programs.Get(material.ThrowsWholeShadow ? wholeShadow : material, ShaderPass.ShadowMap);
        }
        else
        {
            return false;
        }

        return true;
    }

    private void Draw(GraphicsState state)
    {
        placeholders.Draw(state);
        scene.Uploads.ShadersReady++;
    }

    private void Load(string? name)
    {
        var file = Path.Combine(shaders.Folder, "recorded", $"{name}.txt");
        if (!File.Exists(file))
            return;

        foreach (var state in File.ReadLines(file).Select(GraphicsState.Parse).Where(known.Add))
        {
            scene.Uploads.ShadersKnown++;
            waiting.Enqueue(state);
        }
    }

    private void CallHelper()
    {
        if (openSide?.Invoke() is { } context)
            helper = new ShaderHelper(context, shaders, waiting, compiled);
        else
            openSide = null;
    }

    private void DismissHelper()
    {
        if (helper is null)
            return;

        helper.Dispose();
        helper = null;
        SoftwareDriver.ReturnMemory();
    }
}
