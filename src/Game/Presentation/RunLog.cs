using Engine.Content;

namespace Game.Presentation;

/// <summary>Tells developers when something of a run begins to be heard, felt or seen, and why it is not.</summary>
/// <param name="name">Begins each line.</param>
internal sealed class RunLog(string name, GameWorld world, Func<DiagnosticsSettings, bool> isWanted)
{
    /// <summary>Between two reasons. They come in every frame, and hold figures that change.</summary>
    private const double ShortestPause = 1;

    private readonly DiagnosticsSettings settings = world.Settings<DiagnosticsSettings>();
    private string reason = "";
    private double nextReason;

    /// <summary>Ask this before building a text.</summary>
    public bool IsOn => GameLog.IsEnabled && isWanted(settings);

    public bool IsReasonDue => world.Clock.UnscaledTime >= nextReason;

    public void Write(string what)
    {
        reason = "";
        GameLog.Info($"[{name}] {what}");
    }

    /// <summary>Once, as long as it stays the same.</summary>
    public void WriteBlocked(string why)
    {
        if (why == reason || !IsReasonDue)
            return;

        (reason, nextReason) = (why, world.Clock.UnscaledTime + ShortestPause);
        GameLog.Info($"[{name}] blocked: {why}");
    }
}
