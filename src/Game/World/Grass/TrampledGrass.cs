using Engine.Graphics;
using TheOrvanel;

namespace Game.World.Grass;

/// <summary>
/// Tells the grass shader where blades are bent: below every trampler, and on the way that it came, where they rise again. It knows
/// each way as a few straight stretches, so that nothing has to be remembered for single blades.
/// </summary>
public sealed class TrampledGrass
{
    public const int MaximumTramplers = 10;

    /// <summary>As many as the arrays of bending.glsl hold.</summary>
    private const int MaximumStretches = 32;

    private const float ShortestStretchSeconds = 0.08f;

    /// <summary>Whatever moves this far within a frame was put there.</summary>
    private const float Jump = 8;

    /// <summary>Whatever moves less in a stretch stands still, as far as blades can tell.</summary>
    private const float Stir = 0.02f;

    private static readonly ShaderProperty Positions = "_TramplePos";
    private static readonly ShaderProperty Tails = "_TrampleTail";
    private static readonly ShaderProperty Parameters = "_TrampleParams";
    private static readonly ShaderProperty Length = "_TrampleLength";
    private static readonly ShaderProperty Area = "_TrampleArea";

    private readonly List<Step> steps = new(MaximumTramplers);
    private readonly List<Stretch> wake = new(64);
    private readonly Vector4[] positions = new Vector4[MaximumStretches];
    private readonly Vector4[] tails = new Vector4[MaximumStretches];
    private readonly Vector4[] parameters = new Vector4[MaximumStretches];
    private readonly Clock clock;
    private readonly ShaderValues globals;
    private int count;

    private TrampledGrass(GameWorld world)
    {
        (clock, globals) = (world.Clock, RenderScene.Of(world).Globals);
        world.AddPhase(FramePhase.Layout, Run);
    }

    public static TrampledGrass Of(GameWorld world) => world.Find<TrampledGrass>() ?? world.AddModule(new TrampledGrass(world));

    public void Add(GrassTrampler trampler) => steps.Add(new Step(trampler, Footprint.Of(trampler, clock.Time), clock.Time));

    /// <summary>Lets the blades below it rise.</summary>
    public void Remove(GrassTrampler trampler)
    {
        var index = steps.FindIndex(step => step.Trampler == trampler);
        if (index < 0)
            return;

        Leave(steps[index]);
        steps.RemoveAt(index);
    }

    private void Run()
    {
        var now = clock.Time;
        ForgetRisen(now);
        if (steps.Count == 0 && wake.Count == 0 && count == 0)
            return;

        count = 0;
        var (area, stretchSeconds) = (Bounds.Empty, StretchSeconds());
        for (var i = 0; i < steps.Count; i++)
        {
            var step = steps[i] = Follow(steps[i], now, stretchSeconds);
            if (i < MaximumTramplers)
                Tell(new Stretch(step.From, step.To), ref area, now);
        }

        // The youngest first: where there is no room left, it is missed least by those that stand again already.
        for (var i = wake.Count - 1; i >= 0 && count < MaximumStretches; i--)
            Tell(wake[i], ref area, now);

        globals.Set(Length, count);
        globals.Set(Area, new Vector4(area.Min.X, area.Min.Z, area.Max.X, area.Max.Z));
        globals.Set(Positions, positions);
        globals.Set(Tails, tails);
        globals.Set(Parameters, parameters);
    }

    /// <summary>The oldest lie at the beginning.</summary>
    private void ForgetRisen(double now)
    {
        var risen = 0;
        while (risen < wake.Count && now - wake[risen].To.Time > GrassRise.Seconds)
            risen++;

        wake.RemoveRange(0, risen);
    }

    /// <summary>The more there are, the longer: all of their ways must find room until the grass has risen.</summary>
    private float StretchSeconds()
    {
        var busy = Math.Min(steps.Count, MaximumTramplers);
        return MathF.Max(ShortestStretchSeconds, GrassRise.Seconds * busy / (MaximumStretches - (2 * busy)));
    }

    private Step Follow(in Step step, double now, float stretchSeconds)
    {
        var here = Footprint.Of(step.Trampler, now);
        if (Vector3.DistanceSquared(here.Position, step.To.Position) > Jump * Jump)
        {
            Leave(step);
            return new Step(step.Trampler, here, now);
        }

        here = here with { Weight = GrassRise.Press((float)(now - step.Since)) };
        if (here.Time - step.From.Time < stretchSeconds)
            return step with { To = here };

        if (Vector3.DistanceSquared(here.Position, step.From.Position) > Stir * Stir)
            wake.Add(new Stretch(step.From, here));

        return step with { From = here, To = here };
    }

    private void Leave(in Step step) => wake.Add(new Stretch(step.From, step.To));

    private void Tell(in Stretch stretch, ref Bounds area, double now)
    {
        var (from, to) = (stretch.From, stretch.To);
        positions[count] = new Vector4(to.Position, to.Radius);
        tails[count] = new Vector4(from.Position, from.TiltAt(now));
        parameters[count] = to.Shape with { Y = to.TiltAt(now) };
        area = area.Include(Bounds.Empty.Include(from.Position).Include(to.Position).Expand(to.Radius));
        count++;
    }

    /// <summary>A trampler with the stretch on which it is: from where it began, to where it stands.</summary>
    /// <param name="Since">When it came; it presses the blades down softly.</param>
    private readonly record struct Step(GrassTrampler Trampler, Footprint From, Footprint To, double Since)
    {
        public Step(GrassTrampler trampler, Footprint first, double since) : this(trampler, first, first, since)
        {
        }
    }

    private readonly record struct Stretch(Footprint From, Footprint To);

    /// <param name="Weight">How much of its full strength the trampler had there.</param>
    /// <param name="Shape">Strength, tilt, height mask and squash, as the shader wants them.</param>
    private readonly record struct Footprint(Vector3 Position, float Radius, float Weight, Vector4 Shape, double Time)
    {
        public static Footprint Of(GrassTrampler trampler, double time)
        {
            var settings = trampler.Settings;
            return new Footprint(
                trampler.Transform.Position, settings.TramplerRadius, 0,
                new Vector4(settings.TrampleStrength, settings.MaxTilt, settings.HeightMaskPower, settings.SquashAmount), time);
        }

        public float TiltAt(double now) => Shape.Y * Weight * GrassRise.Bent((float)(now - Time));
    }
}
