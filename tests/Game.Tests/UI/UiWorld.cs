/*
 * Sets up a world with just the modules that the interface needs and one canvas that fills the
 * screen. Time moves only when a test calls Run.
 */
using Engine.Input;
using Engine.Motion;
using Engine.Platform;
using Engine.UI;

namespace Game.Tests.UI;

/// <summary>An interface without a game around it.</summary>
internal sealed class UiWorld : IDisposable
{
    public UiWorld()
    {
        // An exception in a component is thrown on, so that it fails the test.
        World.OnComponentFailed = static (_, exception) => throw exception;
        World.AddModule(new Screen());
        World.AddModule(new PlayerInput());
        World.AddModule(new Tweens(World));
        World.AddModule(new UserInterface(World));
        Canvas = new SceneObject("Canvas", World.Scenes.Create("Test")).Add<Canvas>().Rect.Fill();
    }

    public GameWorld World { get; } = new();

    public UiRect Canvas { get; }

    /// <summary>In frames of a hundredth of a second.</summary>
    public void Run(double seconds)
    {
        // Rounding keeps the count whole: 0.07 * 100 is slightly above 7 and would otherwise give
        // eight frames.
        for (var i = 0; i < Math.Round(seconds * 100); i++)
            World.Frame(0.01);
    }

    public void Dispose() => World.Dispose();
}
