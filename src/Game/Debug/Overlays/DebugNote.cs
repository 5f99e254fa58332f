using Engine.UI;

namespace Game.Debug.Overlays;

/// <summary>Answers whoever has pressed a hotkey of developers, and goes by itself.</summary>
public sealed class DebugNote : DebugOverlay, IFrameUpdate
{
    private const float Seconds = 3;

    private string text = "";
    private double end = double.PositiveInfinity;

    protected override string Title => "Done";

    /// <summary>In the place of what it said before.</summary>
    public static void Show(GameWorld world, string text)
    {
        var note = Find<DebugNote>(world) ?? new SceneObject(nameof(DebugNote), world.Scenes.Persistent).Add<DebugNote>();
        (note.text, note.end) = (text, world.Clock.RealTime + Seconds);
    }

    public void FrameUpdate()
    {
        if (World.Clock.RealTime >= end)
            Close();
    }

    protected override void Draw() => DebugWindows.AddText(text);
}
