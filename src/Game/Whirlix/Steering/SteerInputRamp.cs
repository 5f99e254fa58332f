namespace Kestrun.Whirlix;

/// <summary>Whether steering eases in after the stick turned sharply, and over which time. An experiment chooses it.</summary>
public readonly record struct MovementAbSteerInputRampSettings
{
    public static readonly MovementAbSteerInputRampSettings Disabled = new(false, 0.3f, 30);

    public MovementAbSteerInputRampSettings(bool enabled, float durationSeconds, float directionChangeAngleDeg)
    {
        Enabled = enabled;
        DurationSeconds = MathF.Max(durationSeconds, 0.01f);
        DirectionChangeAngleDeg = Math.Clamp(directionChangeAngleDeg, 1, 180);
    }

    public bool Enabled { get; }

    public float DurationSeconds { get; }

    /// <summary>Turning the stick further than this between two steps starts the ramp again.</summary>
    public float DirectionChangeAngleDeg { get; }
}

/// <summary>Eases a steering input in, from nothing at each sharp change of direction.</summary>
public sealed class SteerInputRamp
{
    private Vector3 lastDirection;
    private float elapsed;

    /// <summary>Advances the ramp by one step and returns the part of <paramref name="input"/> that counts.</summary>
    public float Apply(Vector3 direction, float input, float deltaSeconds, MovementAbSteerInputRampSettings settings)
    {
        if (!settings.Enabled || input <= 0 || direction.LengthSquared() < 1e-8f)
        {
            Reset();
            return settings.Enabled ? 0 : input;
        }

        if (lastDirection == Vector3.Zero
            || Vectors.AngleBetween(direction, lastDirection) > settings.DirectionChangeAngleDeg)
            elapsed = 0;

        lastDirection = direction;
        elapsed += MathF.Max(deltaSeconds, 0);
        var fraction = Numbers.Clamp01(elapsed / settings.DurationSeconds);
        return fraction * fraction * input;
    }

    public void Reset()
    {
        lastDirection = Vector3.Zero;
        elapsed = 0;
    }
}
