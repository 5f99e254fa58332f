namespace Engine.UI;

/// <summary>How the particles of a <see cref="UiParticles"/> fly: lengths in canvas units.</summary>
public sealed record ParticleFlight
{
    public FloatRange LifeSeconds { get; init; } = new(0.6f, 1.2f);

    public FloatRange Size { get; init; } = new(30, 50);

    public FloatRange Speed { get; init; } = new(300, 700);

    /// <summary>The middle of the directions taken: 0 is up, 90 is right.</summary>
    public float DirectionDegrees { get; init; }

    /// <summary>The full width of the directions taken; 360 is all round.</summary>
    public float SpreadDegrees { get; init; } = 360;

    public FloatRange SpinDegrees { get; init; } = new(-180, 180);

    /// <summary>How often it turns over in a second, as falling paper and spinning coins do.</summary>
    public FloatRange Tumbles { get; init; }

    /// <summary>Downwards, in units a second squared.</summary>
    public float Gravity { get; init; } = 1200;

    /// <summary>Share of its life after which a particle begins to fade.</summary>
    public float FadeStart { get; init; } = 0.6f;
}
