using Engine.Input;
using Engine.Platform;
using Engine.UI;

namespace Engine.Tests.UI;

/// <summary>A world with an interface in a window of 540 x 960 pixels, so that two canvas units make a pixel.</summary>
internal sealed class Stage : IDisposable
{
    public Stage()
    {
        World.OnComponentFailed = static (_, exception) => throw exception;
        World.AddModule(Screen);
        World.AddModule(Input);
        World.AddPhase(FramePhase.Input, Input.BeginFrame);
        Ui = World.AddModule(new UserInterface(World));
        World.Scenes.Create("Test");
        Root = AddCanvas("Root");
    }

    public GameWorld World { get; } = new();

    public Screen Screen { get; } = new();

    public PlayerInput Input { get; } = new();

    public UserInterface Ui { get; }

    public Canvas Root { get; }

    public Canvas AddCanvas(string name, Transform? parent = null, int order = 0, bool overrides = false)
    {
        var canvas = New<Canvas>(name, parent);
        canvas.SortingOrder = order;
        canvas.OverridesSorting = overrides;
        var rect = canvas.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return canvas;
    }

    public T New<T>(string name, Transform? parent = null) where T : Component, new() =>
        new SceneObject(name, World.Scenes.Active, parent).Add<T>();

    /// <summary>An image around a point of the canvas.</summary>
    public Image AddImage(string name, Vector2 center, Vector2 size, Transform? parent = null)
    {
        var image = New<Image>(name, parent ?? Root.Transform);
        image.Rect.Size = size;
        image.Transform.Position = new Vector3(center, 0);
        return image;
    }

    public void Frame(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var each in events)
            Input.Send(each);

        World.Frame(1 / 60.0);
    }

    /// <summary>Presses and releases at a point of the canvas.</summary>
    /// <param name="pause">Since the tap before; a shorter one would be in haste.</param>
    public void Tap(Vector2 point, double pause = 0.5)
    {
        World.Frame(pause);
        Frame(InputEvent.Press(Ui.Space.ToPixels(point)));
        Frame(InputEvent.Release());
    }

    public void Dispose() => World.Dispose();
}
