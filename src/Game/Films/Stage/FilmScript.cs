using Engine.Motion;

namespace Game.Films;

/// <summary>Says what happens in a film at which second.</summary>
internal sealed class FilmScript(Tweens tweens, FilmClock clock)
{
    private readonly Sequence line = tweens.Sequence();

    public bool IsOver => !line.IsAlive;

    /// <summary>0 to 1.</summary>
    public float Share => IsOver ? 1 : Numbers.Clamp01(Seconds / line.Duration);

    private float Seconds { get; set; }

    public void At(float seconds, params ReadOnlySpan<Tween> moves)
    {
        foreach (var move in moves)
            line.Insert(seconds, move);
    }

    public void At(float seconds, Action call) => line.InsertCall(seconds, call);

    /// <summary>It may last a little longer than its last move.</summary>
    public void EndAt(float seconds) => line.InsertCall(seconds, static () => { });

    public void Advance()
    {
        // Its moves follow the time of the film, not that of the game.
        line.IsPaused = true;
        Seconds += clock.Delta;
        line.Advance(clock.Delta);
    }

    public void Stop() => line.Kill();
}
