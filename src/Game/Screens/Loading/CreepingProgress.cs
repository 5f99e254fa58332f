namespace UI.Screens;

/// <summary>What a loading bar shows: a value that only rises, at an even pace, and holds back until all is done.</summary>
public sealed class CreepingProgress
{
    private const float HeldAt = 0.92f;
    private const float CreepSeconds = 6;
    private const float SpeedPerSecond = 0.3f;
    private const float CatchUpSpeedPerSecond = 2;

    private float elapsed;
    private float crept;

    public float Value { get; private set; }

    /// <param name="reported">What is known of the real progress.</param>
    /// <param name="finalSpeed">How fast the bar runs out, per second. Null until all is done.</param>
    /// <param name="creeps">Whether the bar goes on even where that stands still.</param>
    public void Advance(float seconds, float reported, float? finalSpeed = null, bool creeps = true)
    {
        elapsed += seconds;
        crept += creeps ? seconds : 0;
        var creep = 1 - MathF.Exp(-crept / CreepSeconds);
        var target = MathF.Min(finalSpeed is null ? HeldAt : 1, MathF.Max(reported, creep));
        // What was held up, by a slow first picture for one, catches up, so that nobody waits for the bar alone.
        var reach = finalSpeed is { } speed
            ? Value + (seconds * speed)
            : MathF.Min(Value + (seconds * CatchUpSpeedPerSecond), elapsed * SpeedPerSecond);
        Value = MathF.Max(Value, MathF.Min(target, reach));
        if (finalSpeed is not null && Value > 0.995f)
            Value = 1;
    }

    /// <summary>Runs out in this time, whatever it was waiting for.</summary>
    public async Task FillAsync(GameWorld world, float seconds, CancellationToken cancellation)
    {
        var (from, start) = (Value, world.Clock.UnscaledTime);
        await world.Tasks.Until(
            () =>
            {
                var share = seconds > 0 ? Numbers.Clamp01((float)(world.Clock.UnscaledTime - start) / seconds) : 1;
                Value = MathF.Max(Value, float.Lerp(from, 1, share));
                return Value >= 1;
            },
            cancellation);
    }
}
