using Engine.Motion;

namespace Game.Films;

/// <summary>Says what happens in a film at which second.</summary>
internal sealed class FilmScript
{
    private readonly Sequence line;
    private readonly FilmClock clock;
    private float seconds;

    public FilmScript(Tweens tweens, FilmClock clock)
    {
        (line, this.clock) = (tweens.Sequence(), clock);
        // Its moves follow the time of the film, not that of the game.
        line.IsPaused = true;
    }

    public bool IsOver => !line.IsAlive;

    /// <summary>0 to 1.</summary>
    public float Share => IsOver ? 1 : Numbers.Clamp01(seconds / line.Duration);

    public void At(float second, params ReadOnlySpan<Tween> moves)
    {
        foreach (var move in moves)
            line.Insert(second, move);
    }

    public void At(float second, Action call) => line.InsertCall(second, call);

    /// <summary>It may last a little longer than its last move.</summary>
    public void EndAt(float second) => line.InsertCall(second, static () => { });

    public void Advance()
    {
        seconds += clock.Delta;
        line.Advance(clock.Delta);
    }

    public void Stop() => line.Kill();
}
