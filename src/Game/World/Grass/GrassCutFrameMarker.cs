using Engine.Platform;

namespace Game.World.Grass;

/// <summary>
/// Remembers whether anything was cut in this frame. Cutting comes late in a frame, so it counts through the next one too:
/// whoever asks once a frame hears of every cut.
/// </summary>
public static class GrassCutFrameMarker
{
    private static Clock? clock;
    private static long frame;

    static GrassCutFrameMarker() => StaticState.OnReset(Reset);

    public static void MarkCutThisFrame(Clock now) => (clock, frame) = (now, now.FrameCount);

    public static bool WasCutThisFrame() => clock is not null && clock.FrameCount - frame <= 1;

    public static void Reset() => clock = null;
}
