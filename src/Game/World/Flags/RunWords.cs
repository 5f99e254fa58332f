using Engine.Content;
using Engine.Localization;
using Kestrun.Whirlix;
using Localization;

namespace Game.World;

/// <summary>What players read about the end of a run: that it was won, how little was missing, or that none went farther.</summary>
public static class RunWords
{
    /// <summary>In the player's language; null for a run like any other.</summary>
    public static string? For(RunResult run, GameWorld world)
    {
        var (texts, finish) = (world.Get<Texts>(), world.Settings<RunFlagSettings>().Finish);
        if (run.HasWon && finish.HailsWinner)
            return texts.Get(run.HasWonGame ? "Run/WonAll" : "Run/Won").ToUpperLocalized();

        if (finish.MetresShort(run) is { } metres)
            return texts.Get("Run/Short", ("Distance", $"{metres}"));

        return run.IsNewBestDistance ? texts.Get("Run/NewBest").ToUpperLocalized() : null;
    }

    /// <summary>Why the run went no farther; null for a win.</summary>
    public static string? ReasonFor(RunResult run, GameWorld world) => run.HasWon ? null : world.Get<Texts>().Get(run switch
    {
        { Fail.SurfaceHeight: not null } => "Run/Sank",
        { Fail: not null } => "Run/Fell",
        { HasBroken: true } => "Run/Broke",
        _ => "Run/SlowedDown",
    }).ToUpperLocalized();
}
