namespace Engine.Effects;

/// <summary>Where particles begin and in which direction they leave, in the space of their system.</summary>
public abstract record ParticleShape
{
    public static readonly ParticleShape Point = new ParticleCone(0);

    internal abstract (Vector3 Position, Vector3 Direction) Pick(Random random);

    private protected static Vector3 InBall(Random random)
    {
        Vector3 point;
        do
            point = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
        while (point.LengthSquared() is > 1 or < 1e-4f);

        return point;
    }

    private protected static Vector2 InCircle(Random random)
    {
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(random.NextSingle());
    }
}

/// <summary>Forward, up to an angle aside; the farther from the middle they begin, the wider they leave.</summary>
public sealed record ParticleCone(float Degrees, float Radius = 0) : ParticleShape
{
    internal override (Vector3 Position, Vector3 Direction) Pick(Random random)
    {
        var place = new Vector3(InCircle(random), 0);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Degrees) * place.Length());
        return (place * Radius, (place.NormalizedOrZero() * sin) + (Vector3.UnitZ * cos));
    }
}

/// <summary>From within a ball, outwards.</summary>
public sealed record ParticleSphere(float Radius) : ParticleShape
{
    internal override (Vector3 Position, Vector3 Direction) Pick(Random random)
    {
        var place = InBall(random);
        return (place * Radius, Vector3.Normalize(place));
    }
}

/// <summary>From a flat ring around the up axis, outwards and, by a share from 0 to 1, upwards.</summary>
public sealed record ParticleRing(float Radius, float Thickness = 0, float Rise = 0) : ParticleShape
{
    internal override (Vector3 Position, Vector3 Direction) Pick(Random random)
    {
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var outwards = new Vector3(cos, 0, sin);
        return (outwards * (Radius - (Thickness * random.NextSingle())), Vector3.Normalize(Vector3.Lerp(outwards, Vector3.UnitY, Rise)));
    }
}

/// <summary>From within a box, forward.</summary>
public sealed record ParticleBox(Vector3 Size) : ParticleShape
{
    internal override (Vector3 Position, Vector3 Direction) Pick(Random random) =>
        (new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Size, Vector3.UnitZ);
}
