using Engine.UI;

namespace Game.Debug.Overlays;

/// <summary>An overlay that tells how things are, slowly enough to read it.</summary>
public abstract class DebugReadout : DebugOverlay
{
    private const float Interval = 0.15f;

    private string text = "";
    private double writtenAt = double.MinValue;

    protected override void Draw()
    {
        if (World.Clock.RealTime >= writtenAt + Interval)
            (text, writtenAt) = (Describe(), World.Clock.RealTime);

        DebugWindows.AddText(text);
    }

    /// <summary>Lines of text.</summary>
    protected abstract string Describe();
}
