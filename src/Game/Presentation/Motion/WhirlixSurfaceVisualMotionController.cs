/*
 * Moves the pivot of the drawn whirlix once per frame, after working out hop, squash, lean and
 * reel from what the whirlix is doing. LateUpdate first eases the ground weights, from which Hop
 * feeds the driver, then advances the other motions, and Show puts them all together into one
 * scale and pose. Landings arrive as events and only restart the squash. A phase change reads the
 * level's hop speed anew and, for upgrades, clears all motion and gives the pivot back.
 */
using Engine.Content;
using Game.Presentation;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Lets the drawn whirlix hop and shiver on rough ground, lean into its curves, give way when it lands, and reel when it runs out
/// of speed. The body that runs knows nothing of it.
/// </summary>
[ExecutionOrder(LateOrder.Visuals + 1)]
public sealed class WhirlixSurfaceVisualMotionController : Component, ILateUpdate
{
    private const float LeanSeconds = 0.12f;

    /// <summary>How fast the reeling comes and goes, and how fast it goes round.</summary>
    private const float ReelRate = 25;
    private const float ReelTurnDegreesPerSecond = 330;

    /// <summary>
    /// Indexed by the number of the surface type, as TryBlend expects. These are eased values that
    /// trail the sampled ones.
    /// </summary>
    private readonly float[] weights = new float[WhirlixSurfaceFamilies.TypeSlotCount];
    private WhirlixController whirlix = null!;
    private Transform pivot = null!;
    private GrassCuttingGate mowing = null!;
    private WhirlixSurfaceMotionProfileSO profile = null!;
    private StruggleHopDriver hops = null!;
    private Random random = null!;
    private LandingSquash squash;
    private Damped lean;
    private float reel;
    private float reelDirection;
    /// <summary>
    /// In radians, like the direction of the reeling.
    /// </summary>
    private float shiverDirection;
    private bool isSuppressed;
    /// <summary>
    /// True while the pivot still holds a pose from here that has to be taken back.
    /// </summary>
    private bool isMoved;
    /// <summary>
    /// Null lets the profile's speed count.
    /// </summary>
    private float? hopMinSpeedOfLevel;

    [Inject]
    public IWhirlixStatsProvider? Stats { get; set; }

    public float MotionHopMinSpeedKmh => hopMinSpeedOfLevel ?? profile.MotionHopMinSpeedKmh;

    public void LateUpdate()
    {
        if (isSuppressed || whirlix.IsDisassembled)
            return;

        var delta = World.Clock.Delta;
        // A weight needs the whole blend time from 0 to 1: with 0.1 seconds and a frame of 0.02 it
        // moves by 0.2. The lower bound avoids a division by zero, and a blend time of 0 takes
        // over within a frame.
        BlendGrounds(delta / MathF.Max(profile.MotionBlendSeconds, 1e-4f));
        Hop(delta);
        squash.Advance(delta);
        lean.Follow(LeanAngle(), LeanSeconds, delta);
        // It moves in even steps and lands exactly on its target, which the test for 0 in Show
        // relies on.
        reel = Numbers.MoveTowards(reel, ReelAngle(), ReelRate * delta);
        reelDirection = Numbers.Repeat(reelDirection + (float.DegreesToRadians(ReelTurnDegreesPerSecond) * delta), MathF.Tau);
        Show();
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        pivot = whirlix.GetMotionOffsetPivot();
        mowing = new GrassCuttingGate(whirlix);
        profile = World.Settings<WhirlixSurfaceMotionProfileSO>();
        random = World.NewRandom();
        hops = new StruggleHopDriver(random);
    }

    /// <summary>
    /// Keep this in step with OnDisabled, or a disabled component would still be called. The
    /// delegate type of each event picks the Land method that it gets.
    /// </summary>
    protected override void OnEnabled()
    {
        whirlix.PhaseChanged += OnPhaseChanged;
        whirlix.Flight.TouchedDown += Land;
        whirlix.Skip.Bounced += Land;
    }

    protected override void OnDisabled()
    {
        whirlix.PhaseChanged -= OnPhaseChanged;
        whirlix.Flight.TouchedDown -= Land;
        whirlix.Skip.Bounced -= Land;
    }

    /// <summary>
    /// Without a known hardness it counts as the hardest landing.
    /// </summary>
    private void Land() => Land(1);

    private void Land(float hardness) => squash.Land(profile.LandingSquash * hardness);

    private void OnPhaseChanged(WhirlixPhase phase)
    {
        // A level without enabled tuning sets this back to null, so that no speed of an earlier
        // level stays in force.
        hopMinSpeedOfLevel = Stats?.GetCurrentStats()?.ShellTuning is { Enabled: true } tuning ? MathF.Max(tuning.MotionHopMinSpeedKmh, 0) : null;
        SetSuppressed(phase == WhirlixPhase.Upgrade);
    }

    /// <summary>While upgrades are shown, they alone move the model.</summary>
    private void SetSuppressed(bool suppressed)
    {
        isSuppressed = suppressed;
        if (!suppressed)
            return;

        // All motion must be cleared before Show, which then finds everything at rest and resets
        // the pivot one last time. After that LateUpdate returns early, and motion later builds up
        // again from nothing.
        Array.Clear(weights);
        mowing.Reset();
        hops.Clear();
        squash = default;
        lean.Set(0);
        reel = 0;
        Show();
    }

    /// <summary>What is mown shakes like grass, whatever else lies there.</summary>
    private void BlendGrounds(float step)
    {
        var sample = whirlix.IsOnGround ? whirlix.CurrentSurfaceSample : default;
        var isMowing = mowing.Evaluate();
        for (var type = 0; type < weights.Length; type++)
        {
            // Mowing raises grass to 1 without lowering the others, so the weights may add up to
            // more than 1. TryBlend divides most sums by the total, but the peaks add up.
            var target = isMowing && type == (int)WhirlixSurfaceType.Grass ? 1 : sample.Weights.WeightOf((WhirlixSurfaceType)type);
            weights[type] = Numbers.MoveTowards(weights[type], target, step);
        }
    }

    private void Hop(float delta)
    {
        var intensity = whirlix.IsSpinning && whirlix.IsTouchingGround
            ? Numbers.RisingShare(MotionHopMinSpeedKmh, profile.MotionHopFullIntensitySpeedKmh, whirlix.GetPlanarSpeedKmh())
            : 0;
        if (intensity > 0 && WhirlixSurfaceStruggleHopParams.TryBlend(profile, weights, out var blended))
        {
            var friction = Numbers.InverseLerp(
                profile.FrictionReferenceMin, profile.FrictionReferenceMax, whirlix.Terrain.CurrentTerrainDynamicFriction);
            // With the default profile, a friction of 0.24 lies halfway between 0.08 and 0.4,
            // which gives 0.35 + 0.5 * 0.65 = 0.675. Intensity then scales that, so a slower
            // whirlix is also shaken less fast.
            var struggle = Numbers.Lerp(profile.FrictionStruggleMin, profile.FrictionStruggleMax, friction);
            hops.Configure(blended, intensity, intensity * struggle, profile.VisualGravityMps2);
        }
        else
        {
            hops.Stop();
        }

        // This also runs after Stop, or a hop under way would hang in the air.
        hops.Advance(delta);
        // A new side is drawn only on the ground. During a hop it stays the same, or the tilt
        // would jump from frame to frame.
        if (hops.Height == 0)
            shiverDirection = random.NextSingle() * MathF.Tau;
    }

    private float LeanAngle() => whirlix.IsSpinning && !whirlix.IsOnRail
        ? whirlix.SteeringSide * profile.CurveLean.DegreesAt(whirlix.GetPlanarSpeedKmh())
        : 0;

    /// <summary>A launch begins slowly too, but not tired.</summary>
    private float ReelAngle() => whirlix.IsSpinning && whirlix.IsTouchingGround && whirlix.TopSpeedKmh > profile.Reeling.MaxSpeedKmh
        ? profile.Reeling.DegreesAt(whirlix.GetPlanarSpeedKmh())
        : 0;

    private void Show()
    {
        // At rest the pivot belongs to others.
        var isAtRest = hops.Height == 0 && squash.IsOver && MathF.Abs(lean.Value) < 0.01f && reel == 0;
        // The first frame at rest still gets through and writes the neutral pose; from the next
        // one on the pivot is left alone.
        if (isAtRest && !isMoved)
            return;

        isMoved = !isAtRest;
        pivot.LocalScale = squash.Scale;
        pivot.SetLocalPose(
            new Vector3(0, hops.Height, 0),
            isAtRest ? Quaternion.Identity
            : Rotations.AngleAxis(-lean.Value, Vector3.UnitZ) * Tilt(reel, reelDirection)
                * Tilt(profile.HopTiltDegreesPerMeter * hops.Height, shiverDirection));
    }

    /// <summary>
    /// The axis lies flat, so this tips without turning about the vertical: direction 0 tips about
    /// Z, a quarter turn about X. A direction that keeps growing makes the tilt go round.
    /// </summary>
    private static Quaternion Tilt(float degrees, float direction)
    {
        var (sin, cos) = MathF.SinCos(direction);
        return Rotations.AngleAxis(degrees, new Vector3(sin, 0, cos));
    }
}
