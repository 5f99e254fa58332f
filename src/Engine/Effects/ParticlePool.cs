namespace Engine.Effects;

/// <summary>One flying thing. It turns by <see cref="Angle"/> about <see cref="Axis"/>, or about the line of sight.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public Vector3 Axis;
    public float Angle;
    public float Spin;
    public float Age;
    public float Lifetime;
    public float Size;
    public Color32 Color;
}

/// <summary>The living particles of a system without gaps, in no order.</summary>
internal sealed class ParticlePool
{
    private Particle[] particles = [];

    public int Count { get; private set; }

    public ReadOnlySpan<Particle> Living => particles.AsSpan(0, Count);

    public void Add(in Particle particle)
    {
        if (Count == particles.Length)
            Array.Resize(ref particles, Math.Max(64, Count * 2));

        particles[Count++] = particle;
    }

    public void Clear() => Count = 0;

    /// <summary>Moves all by a step and drops the old. Returns the box around their centres.</summary>
    public Bounds Advance(float delta, Vector3 acceleration, float drag)
    {
        var bounds = Bounds.Empty;
        var slowing = MathF.Exp(-drag * delta);
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime)
            {
                particle = particles[--Count];
                i--;
                continue;
            }

            particle.Velocity = (particle.Velocity + (acceleration * delta)) * slowing;
            particle.Position += particle.Velocity * delta;
            particle.Angle += particle.Spin * delta;
            bounds = bounds.Include(particle.Position);
        }

        return bounds;
    }
}
