using System.Text.Json.Nodes;
using Engine.Platform;

namespace Game;

/// <summary>What the program is made of: its modules, start-up hooks and scenes.</summary>
public sealed class WhirlixGame : IGame
{
    public string Name => "Whirlix";

    public void Install(GameHost host)
    {
        host.World.Scenes.Register("Pointer", (_, root, _, _) =>
        {
            new SceneObject("Pointer", root.Transform).Add<PointerMark>();
            return Task.CompletedTask;
        });
        host.Startup.Add(StartupPhase.AfterFirstScene, _ => host.ReportIdle());
    }

    public IFrameRenderer CreateRenderer(GameHost host, GraphicsContext context) => new MarkRenderer(host, context);

    public JsonObject Describe(GameWorld world) => [];
}
