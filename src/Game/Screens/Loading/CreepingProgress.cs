namespace UI.Screens;

/// <summary>What a loading bar shows: a value that only rises, at an even pace, and holds back until all is done.</summary>
public sealed class CreepingProgress
{
    private const float HeldAt = 0.92f;
    private const float CreepSeconds = 6;
    private const float SpeedPerSecond = 0.3f;

    /// <summary>When all is done, everybody only waits for the bar.</summary>
    private const float FinalSpeedPerSecond = 2;

    private float elapsed;
    private float crept;

    public float Value { get; private set; }

    /// <param name="reported">What is known of the real progress.</param>
    /// <param name="creeps">Whether the bar goes on even where that stands still.</param>
    public void Advance(float seconds, float reported, bool isComplete, bool creeps = true)
    {
        elapsed += seconds;
        crept += creeps ? seconds : 0;
        var creep = 1 - MathF.Exp(-crept / CreepSeconds);
        var target = MathF.Min(isComplete ? 1 : HeldAt, MathF.Max(reported, creep));
        var reach = Value + seconds * FinalSpeedPerSecond;
        // What was held up, by a slow first picture for one, catches up, so that nobody waits for the bar alone.
        if (!isComplete)
            reach = MathF.Min(reach, elapsed * SpeedPerSecond);

        Value = MathF.Max(Value, MathF.Min(target, reach));
        if (isComplete && Value > 0.995f)
            Value = 1;
    }
}
