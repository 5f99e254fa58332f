using Engine.UI;

namespace Game.Debug.Overlays;

/// <summary>Something that is drawn over the game for developers. It exists only while it is switched on, so all others cost nothing.</summary>
public abstract class DebugOverlay : Component
{
    /// <summary>Shows it, or takes it away.</summary>
    public static void Toggle<T>(GameWorld world) where T : DebugOverlay, new()
    {
        if (world.FindFirst<T>() is { } shown)
            shown.Object.Destroy();
        else
            new SceneObject(typeof(T).Name, world.Scenes.Persistent).Add<T>();
    }

    protected override void OnEnabled() => World.Get<DebugWindows>().Drawing += Draw;

    protected override void OnDisabled() => World.Get<DebugWindows>().Drawing -= Draw;

    /// <summary>Called once a frame, for calls of ImGui.</summary>
    protected abstract void Draw();
}
