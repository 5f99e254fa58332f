using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// Has shaders ready before something is first seen with them, a little in every frame: first those that were recorded while somebody
/// played, then those of materials as these are loaded. Where the processor draws, compiling one takes longer than several frames. So other
/// threads do it when there is much to compile, and the driver then finds the result in its cache.
/// </summary>
internal sealed class ShaderWarmup(
    GraphicsDevice device, RenderScene scene, ShaderLibrary shaders, MaterialPrograms programs, Func<ISideContext?>? openSide) : IDisposable
{
    private const double BudgetMs = 2;

    /// <summary>No shader takes so long that is in the driver's cache.</summary>
    private const double CompilingMs = 10;

    /// <summary>So long the driver may take to put into its cache what a helper has compiled.</summary>
    private const double CachingMs = 300;

    private const int MostHelpers = 2;

    private readonly Placeholders placeholders = new(device, shaders);
    private readonly HashSet<GraphicsState> known = [];
    private readonly ConcurrentQueue<GraphicsState> waiting = [];
    private readonly ConcurrentQueue<(GraphicsState State, long Since)> compiled = [];
    private readonly List<ShaderHelper> helpers = [];
    private string? recording;

    /// <summary>To be called once a frame.</summary>
    public void Run()
    {
        if (recording != scene.Recording)
            Load(recording = scene.Recording);

        if (helpers.Count > 0 && !helpers.Exists(static helper => helper.IsBusy))
            DismissHelpers();

        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < BudgetMs && PrepareNext())
        {
        }
    }

    public void Dispose()
    {
        // Nobody needs what is left.
        waiting.Clear();
        DismissHelpers();
    }

    /// <returns>False when there is nothing to do now.</returns>
    private bool PrepareNext()
    {
        if (compiled.TryPeek(out var next))
        {
            if (Stopwatch.GetElapsedTime(next.Since).TotalMilliseconds < CachingMs)
                return false;

            compiled.TryDequeue(out next);
            Draw(next.State);
        }
        else if (helpers.Count > 0)
        {
            return false;
        }
        else if (waiting.TryDequeue(out var state))
        {
            var start = Stopwatch.GetTimestamp();
            Draw(state);
            if (device.Capabilities.IsSoftware && Stopwatch.GetElapsedTime(start).TotalMilliseconds > CompilingMs)
                CallHelpers();
        }
        else if (scene.Uploads.TakeMaterial() is { } material)
        {
            // The level's sun may not be up yet.
            programs.SetPipeline("SHADOWS", scene.Pipeline.HasShadows);
            programs.Get(material, ShaderPass.Lit);
            programs.Get(material, ShaderPass.LitWithoutShadows);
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

    private void CallHelpers()
    {
        while (openSide is not null && helpers.Count < MostHelpers)
        {
            if (openSide() is { } context)
                helpers.Add(new ShaderHelper(context, shaders, waiting, compiled));
            else
                openSide = null;
        }
    }

    private void DismissHelpers()
    {
        foreach (var helper in helpers)
            helper.Dispose();

        helpers.Clear();
    }
}
