/*
 * Runs one background thread that takes warm-up jobs from a shared collection, draws them on its
 * own context and reports each with the time it was done. It starts in the constructor and ends
 * once the collection is marked complete and is empty, so that must happen before Dispose, which
 * waits for it.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>A thread that draws with placeholders on a context of its own, so that the driver has compiled what the main one needs next.</summary>
internal sealed class ShaderHelper : IDisposable
{
    private readonly ISideContext context;
    private readonly Thread thread;

    public ShaderHelper(ISideContext context, ShaderLibrary shaders, BlockingCollection<WarmupJob> waiting, ConcurrentQueue<(WarmupJob, long)> done)
    {
        this.context = context;
        thread = new Thread(() => Work(shaders, waiting, done)) { Name = "Shaders", IsBackground = true };
        thread.Start();
    }

    public void Dispose()
    {
        // The thread uses the context until its end, so the context may go only after the join.
        thread.Join();
        context.Dispose();
    }

    private void Work(ShaderLibrary library, BlockingCollection<WarmupJob> waiting, ConcurrentQueue<(WarmupJob, long)> done)
    {
        HeavyWork.IgnoreThisThread();
        // Entered here and not in the constructor, because a context is current for one thread. If
        // that fails, no job is taken.
        if (!context.Enter())
        {
            Log.Warning("The driver draws on one thread only, so shaders are compiled when they are first seen.");
            return;
        }

        // The device is disposed while the context is still entered.
        using (var device = new GraphicsDevice(context.GetProcAddress))
            Compile(library.For(device), new Placeholders(device), waiting, done);

        context.Leave();
    }

    private static void Compile(
        ShaderLibrary shaders, Placeholders placeholders, BlockingCollection<WarmupJob> waiting, ConcurrentQueue<(WarmupJob, long)> done)
    {
        // Waits while the collection is empty.
        foreach (var job in waiting.GetConsumingEnumerable())
        {
            job.Draw(shaders, placeholders);
            done.Enqueue((job, Stopwatch.GetTimestamp()));
        }
    }
}
