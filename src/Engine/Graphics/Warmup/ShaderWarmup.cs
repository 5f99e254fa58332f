using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// Has shaders ready before something is first seen with them, a little in every frame: first those that were recorded while somebody
/// played, then those of materials as these are loaded. Where the processor draws, compiling one takes longer than several frames. So
/// other threads do it first when there is much to compile, and the driver then finds the results in its cache.
/// </summary>
internal sealed class ShaderWarmup(
    GraphicsDevice device, RenderScene scene, ShaderLibrary shaders, MaterialPrograms programs, Func<ISideContext?>? openSide) : IDisposable
{
    private const double BudgetMs = 2;

    /// <summary>While something covers the scene, it waits for the last of them, and each frame costs time of its own.</summary>
    private const double CoveredBudgetMs = 30;

    /// <summary>All of them together take less when they are in the driver's cache, as they are but for a first start.</summary>
    private const double CachedMs = 300;

    /// <summary>Others prepare the game meanwhile, and each takes its memory.</summary>
    private static readonly int MostHelpers = Math.Clamp(Environment.ProcessorCount / 2, 1, 4);

    /// <summary>Like that of a <see cref="DrawList"/>.</summary>
    private readonly Material wholeShadow = new(Material.StandardShader);

    private readonly Placeholders placeholders = new(device, shaders);
    private readonly HashSet<GraphicsState> known = [];
    private readonly ConcurrentQueue<GraphicsState> waiting = [];
    private readonly ConcurrentQueue<GraphicsState> compiled = [];
    private ShaderHelper[] helpers = [];
    private string? recording;
    private TimeSpan spent;
    private int frames;

    /// <summary>How many ways to draw there were when all were ready.</summary>
    private int completed;

    /// <summary>To be called once a frame.</summary>
    public void Run()
    {
        if (helpers.Length > 0 && !Array.Exists(helpers, static helper => helper.IsBusy))
        {
            // If they leave something to do, they can't work at all, and neither could the next.
            if (!waiting.IsEmpty)
                openSide = null;

            DismissHelpers();
        }

        var plan = scene.Warmup;
        if (plan.UsesRecording && recording != scene.Recording)
            Load(recording = scene.Recording);

        var (start, budget, left) = (Stopwatch.GetTimestamp(), scene.HasPicture ? BudgetMs : CoveredBudgetMs, plan.StatesPerFrame);
        while (left > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < budget && PrepareNext())
            left--;

        if (left < plan.StatesPerFrame)
            HeavyWork.Report("Boot/GraphicsState/Batch", start);

        Report(plan.FramesPerReport);
    }

    public void Dispose()
    {
        // Nobody needs what is left.
        waiting.Clear();
        DismissHelpers();
    }

    private void Report(int framesPerReport)
    {
        var (ready, known) = (scene.Uploads.ShadersReady, scene.Uploads.ShadersKnown);
        if (known == completed)
            return;

        if (ready == known)
        {
            completed = known;
            Log.Info($"[BootGSC] Warmup complete: {ready}/{known} graphics states.");
        }
        else if (framesPerReport > 0 && ++frames % framesPerReport == 0)
        {
            Log.Info($"[BootGSC] Warmup {ready}/{known} ({100 * ready / known}%).");
        }
    }

    /// <returns>False when there is nothing to do now.</returns>
    private bool PrepareNext()
    {
        if (compiled.TryDequeue(out var state))
        {
            Draw(state);
        }
        else if (helpers.Length > 0)
        {
            return false;
        }
        else if (waiting.TryDequeue(out state))
        {
            var start = Stopwatch.GetTimestamp();
            Draw(state);
            spent += Stopwatch.GetElapsedTime(start);
            if (device.Capabilities.IsSoftware && spent.TotalMilliseconds > CachedMs)
                CallHelpers();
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
        if (name is null || Read(name) is not { } states)
            return;

        Log.Info($"[BootGSC] Loaded {name}: {states.Length} graphics states.");
        foreach (var state in states.Where(known.Add))
        {
            scene.Uploads.ShadersKnown++;
            waiting.Enqueue(state);
        }

        if (device.Capabilities.IsSoftware && shaders.IsNew && helpers.Length == 0 && !waiting.IsEmpty)
            CallHelpers();
    }

    /// <summary>Null when there is nothing that can be read. The game then stutters a little, but it runs.</summary>
    private GraphicsState[]? Read(string name)
    {
        var file = Path.Combine("recorded", $"{name}.txt");
        try
        {
            return [.. File.ReadLines(Path.Combine(shaders.Folder, file)).Select(GraphicsState.Parse)];
        }
        catch (Exception exception) when (exception is IOException or FormatException or ArgumentException)
        {
            Log.Warning($"[BootGSC] Collection not found or invalid: {file}");
            return null;
        }
    }

    private void CallHelpers()
    {
        var contexts = new List<ISideContext>();
        while (contexts.Count < MostHelpers && openSide?.Invoke() is { } context)
            contexts.Add(context);

        helpers = [.. contexts.Select(context => new ShaderHelper(context, shaders, waiting, compiled))];
        if (helpers.Length == 0)
            openSide = null;
    }

    private void DismissHelpers()
    {
        if (helpers.Length == 0)
            return;

        foreach (var helper in helpers)
            helper.Dispose();

        helpers = [];
        SoftwareDriver.ReturnMemory();
    }
}
