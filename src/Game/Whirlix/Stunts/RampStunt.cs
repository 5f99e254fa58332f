using Engine.Content;
using Scriptables;

namespace Kestrun.Whirlix;

public enum RampStuntPhase
{
    Idle = 0,

    /// <summary>Whole turns, as many as the flight has time for.</summary>
    Flipping = 1,

    /// <summary>Upright again, until the landing.</summary>
    Swaying = 2,

    /// <summary>On the ground: the last of the tilt goes, and the whirlix nods.</summary>
    Recovering = 3,
}

/// <summary>
/// The trick in the flight after a ramp that is made for it. Only what is drawn turns: the body flies on upright, so that a flip
/// neither changes the flight nor catches on anything. But a whirlix that comes down on its head breaks.
/// </summary>
public sealed class RampStunt(
    WhirlixMotion motion,
    RampFlight flight,
    FlightForecast forecast,
    WhirlixHeading heading,
    WhirlixSteering steering,
    SettingsStore files,
    Random random) : RunPart
{
    /// <summary>The nod waits until the whirlix stands so upright.</summary>
    private const float UprightDegrees = 2;

    /// <summary>In degrees a second: a trick that can't land ends within a few frames.</summary>
    private const float UprightRate = 600;

    private readonly WhirlixRampStuntSO usual = files.Get<WhirlixRampStuntSO>(WhirlixRampStuntSO.DefaultResourcesPath);
    private readonly GameSetttingsSO game = files.Get<GameSetttingsSO>();

    /// <summary>All turns are below the body and about a place above its pin.</summary>
    private Quaternion turn = Quaternion.Identity;
    private Quaternion drawn = Quaternion.Identity;
    private Quaternion drawnBefore = Quaternion.Identity;
    private float middle;

    private readonly FlightPitch pitch = new();
    private bool hasFlown;
    private bool isDecided;
    private Vector3 axis;
    private float degrees;
    private float turned;

    /// <summary>How long the flip lasts; 0 for as long as it takes.</summary>
    private float flipSeconds;
    private float seconds;
    private float recoverRate;
    private float leanSeconds;

    public RampStuntPhase Phase { get; private set; }

    public RampStuntTriggerType Flip { get; private set; }

    /// <summary>Those of a level take the place of the usual ones while it is there.</summary>
    public WhirlixRampStuntSO? LevelSettings { get; set; }

    private WhirlixRampStuntSO Settings => LevelSettings ?? usual;

    /// <summary>Of the drawn whirlix, from upright.</summary>
    private float Tilt => Vectors.AngleBetween(Vector3.Transform(Vector3.UnitY, motion.Rotation * turn), Vector3.UnitY);

    private float LeanTime => Settings.EnableLandImpactLean ? Settings.LandImpactLeanInSeconds + Settings.LandImpactLeanOutSeconds : 0;

    /// <summary>Returns whether the whirlix has come down on its head.</summary>
    public bool Update(float delta)
    {
        drawnBefore = drawn;
        seconds += delta;
        var hasCrashed = false;
        if (Phase == RampStuntPhase.Recovering)
            Recover(delta);
        else if (!flight.IsOn)
            hasCrashed = (hasFlown || Phase != RampStuntPhase.Idle) && Land();
        else if (Phase == RampStuntPhase.Flipping)
            TurnOver(delta);
        else if (Phase == RampStuntPhase.Swaying)
            Sway();
        else
            Decide();

        hasFlown = flight.IsReal;
        isDecided &= flight.IsOn;
        pitch.Update(motion.Velocity, flight.IsOn && Phase == RampStuntPhase.Idle, Settings, delta);
        drawn = Rotations.AngleAxis(LeanDegrees() + pitch.Degrees, Vector3.UnitX) * turn;
        return hasCrashed;
    }

    /// <summary>Ends a trick that has no landing, as on a rail or in a chasm. Only what is drawn still has to turn upright.</summary>
    public void TurnUpright(float delta)
    {
        EndTrick();
        drawnBefore = drawn;
        drawn = Rotations.RotateTowards(drawn, Quaternion.Identity, UprightRate * delta);
    }

    public override void Reset()
    {
        EndTrick();
        drawn = drawnBefore = Quaternion.Identity;
        isDecided = false;
    }

    /// <summary>Turns the model between the poses of the last two steps.</summary>
    public void Show(Transform model, float stepFraction)
    {
        var shown = Rotations.Slerp(drawnBefore, drawn, stepFraction);
        var center = new Vector3(0, middle, 0);
        model.SetLocalPose(center - Vector3.Transform(center, shown), shown);
    }

    private void Decide()
    {
        if (isDecided || !flight.AllowsFlip || flight.Seconds < Settings.FlipChoiceSeconds || !Settings.Enable || !game.EnableRampStunt
            || motion.SpeedKmh < Settings.MinPlanarSpeedKmh
            || !forecast.IsAbove(Settings.MinHeightAboveGroundM, Settings.HeightProbeLiftM, Settings.HeightProbeMaxDistanceM))
            return;

        isDecided = true;
        var left = forecast.Seconds();
        if (left >= Settings.MinEstimatedAirTimeSeconds && float.IsFinite(left) && Settings.RollChance(random))
            StartFlip(left);
    }

    private void StartFlip(float left)
    {
        Flip = Settings.ForceFlip ? Settings.TriggerType : FlipRules.Choose(steering.Stick, motion.Handling.JoystickDeadzone);
        var inWorld = FlipRules.Axis(Flip, heading.Travel, flight.RampUp, motion.Rotation, motion.Velocity, Settings);
        // Across the leaning body. About any other axis it would reel instead of turning right over.
        axis = Vector3.Normalize(Vector3.Transform(inWorld, Quaternion.Inverse(motion.Rotation)).Planar());
        middle = Flip.IsSideways() ? Settings.SideOrbitRadiusM : Settings.OrbitRadiusM;
        flipSeconds = left * Settings.FlipShareOfFlight;
        var longest = flipSeconds > 0 ? Math.Min(flipSeconds * Settings.BaseOmegaDegPerSec, Settings.MaxAccumDeg) : Settings.MaxAccumDeg;
        degrees = 360 * Math.Max((int)(longest / 360), 1);
        seconds = turned = 0;
        Phase = RampStuntPhase.Flipping;
    }

    private void TurnOver(float delta)
    {
        var rate = Flip.IsSideways() ? Settings.SideOmegaOverAirCurve : Settings.OmegaOverAirCurve;
        turned = flipSeconds > 0
            ? degrees * rate.WayAt(seconds / flipSeconds)
            : turned + (MathF.Max(rate.At(turned / degrees), 0) * Settings.BaseOmegaDegPerSec * delta);
        turn = Rotations.AngleAxis(turned, axis);
        if (turned < degrees)
            return;

        turn = Quaternion.Identity;
        seconds = 0;
        Phase = RampStuntPhase.Swaying;
    }

    private void Sway()
    {
        var amplitude = Settings.SwayAmplitudeDeg * MathF.Exp(-Settings.SwayDamping * seconds);
        var (sine, cosine) = MathF.SinCos(2 * MathF.PI * Settings.SwayFrequencyHz * seconds);
        var across = Vector3.Cross(axis, Vector3.UnitY);
        turn = Rotations.AngleAxis(amplitude * Settings.SwaySecondaryBlend * cosine, across) * Rotations.AngleAxis(amplitude * sine, axis);
    }

    private bool Land()
    {
        var isOnHead = Settings.EnableBadLandDisassembly && Tilt > Settings.BadLandMaxUprightTiltDeg;
        if (!Settings.EnableLandRecover || Tilt < Settings.LandRecoverMaxUprightTiltDeg)
            StandUpright();
        else
            BeginRecovery();

        return isOnHead;
    }

    private void BeginRecovery()
    {
        // A sway is gone when the nod is deepest; a flip ends as fast as it was.
        recoverRate = Phase == RampStuntPhase.Flipping
            ? (flipSeconds > 0 ? degrees / flipSeconds : Settings.BaseOmegaDegPerSec)
            : Rotations.Angle(turn, Quaternion.Identity) / MathF.Max(Settings.LandImpactLeanInSeconds, Clock.FixedDelta);
        leanSeconds = 0;
        Phase = RampStuntPhase.Recovering;
    }

    private void EndTrick()
    {
        StandUpright();
        hasFlown = false;
        pitch.Reset();
    }

    private void StandUpright() => (Phase, turn) = (RampStuntPhase.Idle, Quaternion.Identity);

    private void Recover(float delta)
    {
        turn = Rotations.RotateTowards(turn, Quaternion.Identity, recoverRate * delta);
        if (Rotations.Angle(turn, Quaternion.Identity) <= UprightDegrees)
            leanSeconds += delta;

        if (turn == Quaternion.Identity && leanSeconds >= LeanTime)
            Phase = RampStuntPhase.Idle;
    }

    private float LeanDegrees() => Phase == RampStuntPhase.Recovering && LeanTime > 0
        ? Settings.LandImpactLeanAt(leanSeconds / LeanTime)
        : 0;
}
