using System.Collections.Concurrent;
using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// A thread that draws with placeholders on a context of its own, so that the driver has compiled what the main one needs next. It ends
/// when nothing waits any more.
/// </summary>
internal sealed class ShaderHelper : IDisposable
{
    private readonly ISideContext context;
    private readonly Thread thread;

    public ShaderHelper(ISideContext context, ShaderLibrary shaders, ConcurrentQueue<GraphicsState> waiting, ConcurrentQueue<GraphicsState> compiled)
    {
        this.context = context;
        thread = new Thread(() => Work(shaders, waiting, compiled)) { Name = "Shaders", IsBackground = true };
        thread.Start();
    }

    public bool IsBusy => thread.IsAlive;

    public void Dispose()
    {
        thread.Join();
        context.Dispose();
    }

    private void Work(ShaderLibrary shaders, ConcurrentQueue<GraphicsState> waiting, ConcurrentQueue<GraphicsState> compiled)
    {
        HeavyWork.IgnoreThisThread();
        if (!context.Enter())
        {
            Log.Warning("The driver draws on one thread only, so the main one compiles all shaders.");
            return;
        }

        using (var device = new GraphicsDevice(context.GetProcAddress))
        {
            var placeholders = new Placeholders(device, shaders.For(device));
            while (waiting.TryDequeue(out var state))
            {
                placeholders.Draw(state);
                compiled.Enqueue(state);
            }
        }

        context.Leave();
    }
}
