namespace Engine.UI;

/// <summary>
/// Particles inside the interface, drawn in its order: confetti, sparks, coins. They start all over the rectangle.
/// </summary>
public sealed class UiParticles : Graphic, IFrameUpdate
{
    private const float ForerunStep = 0.1f;

    private readonly List<Particle> particles = [];
    private float owed;
    private float playedSeconds;

    public UiParticles() => IsHitTarget = false;

    /// <summary>Each particle takes one of these.</summary>
    public IReadOnlyList<Sprite> Sprites { get; set; } = [];

    /// <summary>Each particle takes one of these; white when empty.</summary>
    public IReadOnlyList<Color> Colors { get; set; } = [];

    public ParticleFlight Flight { get; set; } = new();

    /// <summary>How many come at once when it starts.</summary>
    public int Burst { get; set; }

    /// <summary>How many come each second while it plays.</summary>
    public float Rate { get; set; }

    /// <summary>For how many seconds new ones come; 0 is for ever.</summary>
    public float Duration { get; set; }

    public bool PlaysOnActivation { get; set; }

    /// <summary>Begins as if it had played for a while.</summary>
    public bool StartsFull { get; set; }

    public bool UsesUnscaledTime { get; set; }

    /// <summary>New particles still come.</summary>
    public bool IsPlaying { get; private set; }

    private Random Random => field ??= World.NewRandom();

    /// <summary>Starts anew; what is still flying flies on.</summary>
    public void Play()
    {
        (IsPlaying, playedSeconds, owed) = (true, 0, 0);
        Emit(Burst);
        for (var seconds = 0f; StartsFull && seconds < Flight.LifeSeconds.Max; seconds += ForerunStep)
            Advance(ForerunStep);
    }

    /// <summary>Ends the supply, and removes what is flying if wanted.</summary>
    public void Stop(bool clear = false)
    {
        IsPlaying = false;
        if (clear)
            Clear();
    }

    public void Clear()
    {
        particles.Clear();
        MarkChanged();
    }

    public void Emit(int count)
    {
        if (count <= 0)
            return;

        for (var i = 0; i < count; i++)
            particles.Add(NewParticle());

        MarkChanged();
    }

    /// <summary>Lets what is flying fly on from where it is as if it came now, for instance because the flight has changed.</summary>
    public void Renew()
    {
        for (var i = 0; i < particles.Count; i++)
            particles[i] = NewParticle() with { Position = particles[i].Position };

        MarkChanged();
    }

    public void FrameUpdate() => Advance(UsesUnscaledTime ? World.Clock.UnscaledDelta : World.Clock.Delta);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysOnActivation)
            Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Stop(clear: true);
    }

    protected override void Build(UiMesh mesh)
    {
        if (Sprites.Count == 0)
            return;

        foreach (var particle in particles)
        {
            var left = (1 - (particle.Age / particle.Life)) / MathF.Max(0.001f, 1 - Flight.FadeStart);
            var color = particle.Color * Color;
            mesh.Add(
                Sprites[particle.Sprite % Sprites.Count],
                particle.Position * mesh.PixelsPerUnit,
                particle.Size * mesh.PixelsPerUnit,
                particle.Degrees,
                color with { A = color.A * Numbers.Clamp01(left) },
                MathF.Abs(MathF.Cos(particle.Lean)));
        }
    }

    private void Advance(float seconds)
    {
        Supply(seconds);
        if (particles.Count == 0)
            return;

        for (var i = particles.Count - 1; i >= 0; i--)
        {
            var particle = particles[i];
            if (particle.Age + seconds >= particle.Life)
                particles.RemoveAt(i);
            else
                particles[i] = Advance(particle, seconds);
        }

        MarkChanged();
    }

    private void Supply(float seconds)
    {
        if (!IsPlaying)
            return;

        playedSeconds += seconds;
        owed += Rate * seconds;
        Emit((int)owed);
        owed -= (int)owed;
        if (Duration > 0 && playedSeconds >= Duration)
            IsPlaying = false;
    }

    private Particle Advance(Particle particle, float seconds)
    {
        var velocity = particle.Velocity - new Vector2(0, Flight.Gravity * seconds);
        return particle with
        {
            Age = particle.Age + seconds,
            Velocity = velocity,
            Position = particle.Position + (velocity * seconds),
            Degrees = particle.Degrees + (particle.Spin * seconds),
            Lean = particle.Lean + (particle.Tumbling * seconds),
        };
    }

    private Particle NewParticle()
    {
        var box = Rect.Box;
        var tumbles = Flight.Tumbles.Pick(Random);
        var direction = float.DegreesToRadians(Flight.DirectionDegrees + ((Random.NextSingle() - 0.5f) * Flight.SpreadDegrees));
        return new Particle
        {
            Life = MathF.Max(0.01f, Flight.LifeSeconds.Pick(Random)),
            Position = box.Min + (box.Size * new Vector2(Random.NextSingle(), Random.NextSingle())),
            Velocity = new Vector2(MathF.Sin(direction), MathF.Cos(direction)) * Flight.Speed.Pick(Random),
            Size = Flight.Size.Pick(Random),
            Degrees = Random.NextSingle() * 360,
            Spin = Flight.SpinDegrees.Pick(Random),
            Lean = tumbles == 0 ? 0 : Random.NextSingle() * MathF.Tau,
            Tumbling = tumbles * MathF.Tau,
            Sprite = Random.Next(1 << 16),
            Color = Colors.Count == 0 ? Color.White : Colors[Random.Next(Colors.Count)],
        };
    }

    private readonly record struct Particle
    {
        public float Age { get; init; }

        public float Life { get; init; }

        public Vector2 Position { get; init; }

        public Vector2 Velocity { get; init; }

        public float Size { get; init; }

        public float Degrees { get; init; }

        public float Spin { get; init; }

        /// <summary>How far it has turned over, in radians.</summary>
        public float Lean { get; init; }

        public float Tumbling { get; init; }

        public int Sprite { get; init; }

        public Color Color { get; init; }
    }
}
