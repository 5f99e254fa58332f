using Engine.Platform;

namespace Game.World.Grass;

/// <summary>Remembers whether anything was cut in this frame.</summary>
public static class GrassCutFrameMarker
{
    private static Clock? clock;
    private static long frame;

    static GrassCutFrameMarker() => StaticState.OnReset(Reset);

    public static void MarkCutThisFrame(Clock now) => (clock, frame) = (now, now.FrameCount);

    public static bool WasCutThisFrame() => clock?.FrameCount == frame;

    public static void Reset() => clock = null;
}
