namespace Kestrun.Whirlix.Fx;

/// <summary>Plays hops as stones make them: by chance, each with lower ones after it and a rest. It allocates nothing.</summary>
public sealed class StruggleHopDriver(Random random)
{
    private const float MinSecondaryBouncePeakMeters = 0.008f;

    /// <summary>For a rest that ends without a hop.</summary>
    private const float LeastRest = 0.01f;

    private WhirlixSurfaceStruggleHopParams parameters;
    private float intensity;
    private float struggle;
    private float gravity;
    private bool isRunning;
    private float peak;
    private float seconds;
    private float duration;
    private float rest;
    private int bouncesLeft;

    /// <summary>In metres above the ground.</summary>
    public float Height { get; private set; }

    /// <summary>Lets the model hop from now on; a hop under way ends as it began.</summary>
    public void Configure(in WhirlixSurfaceStruggleHopParams hops, float intensity, float struggle, float gravity)
    {
        (parameters, this.intensity, this.struggle, this.gravity) = (hops, intensity, struggle, gravity);
        isRunning = true;
    }

    /// <summary>No new hop begins. The last one still comes down.</summary>
    public void Stop() => isRunning = false;

    public void Clear()
    {
        Stop();
        Height = peak = rest = 0;
    }

    public void Advance(float delta)
    {
        seconds += delta;
        if (peak > 0 && seconds < duration)
        {
            var way = seconds / duration;
            Height = 4 * way * (1 - way) * peak;
            return;
        }

        Height = 0;
        if (peak > 0)
            Land();
        else if (isRunning && seconds >= rest)
            Plan();
    }

    private void Land()
    {
        var next = peak * parameters.BounceRestitution;
        if (isRunning && bouncesLeft-- > 0 && next >= MinSecondaryBouncePeakMeters)
            Hop(next);
        else
            (peak, seconds) = (0, 0);
    }

    private void Plan()
    {
        rest = parameters.RestSeconds(random.NextSingle());
        bouncesLeft = parameters.MaxSecondaryBounces;
        seconds = 0;
        if (parameters.ShouldHop(random.NextSingle()) && parameters.PeakHeight(intensity, random.NextSingle()) is > 0 and var height)
            Hop(height);
        else
            rest = MathF.Max(rest, LeastRest);
    }

    private void Hop(float height) =>
        (peak, seconds, duration) = (height, 0, 2 * parameters.HalfDuration(height, struggle, random.NextSingle(), gravity));
}
