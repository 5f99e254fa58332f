/*
 * Turns the motion of the whirlix into one strength of speed lines. PhysicsStep works out a target
 * from speed, pushes, launch and boost, and LateUpdate lets the shown intensity follow it softly
 * and hands it to SpeedLines. Events of the whirlix come in between: a throw sets the launch
 * share, a change of phase drops it together with the last velocity, and a reset or disabling
 * wipes everything at once.
 */
using Engine.Content;
using Game.Presentation;

namespace Kestrun.Whirlix.Fx;

/// <summary>Lets speed lines flash up when the whirlix is launched, and while it is very fast, gathers speed or is boosted.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class WhirlixSpeedLinesParticleController : Component, IPhysicsStep, ILateUpdate
{
    private WhirlixController whirlix = null!;
    private SpeedLinesSettings settings = null!;
    private SpeedLines lines = null!;
    private SpinnerParticleFxGate gate = null!;
    private Vector3? lastVelocity;
    private Damped intensity;
    private float target;
    private float launch;

    /// <summary>Sampled with the physics, since between its steps speed doesn't change.</summary>
    public void PhysicsStep()
    {
        if (!whirlix.Phase.IsMoving() || whirlix.GetPlanarSpeedKmh() < settings.MinSpeedKmh)
        {
            // Without an earlier sample the next one is compared with itself, so regaining the
            // speed doesn't count as a push.
            lastVelocity = null;
            target = 0;
        }
        else
        {
            var velocity = whirlix.Velocity;
            target = settings.SpeedShare * SpeedLinesMath.Intensity(settings, velocity, lastVelocity ?? velocity, whirlix.IsAirborne);
            lastVelocity = velocity;
        }

        // Falls evenly: with 0.5 seconds and steps of 0.02 each takes 0.04, so a full launch lasts
        // 25 steps. With 0 seconds the division gives infinity and the launch drops to 0 at once.
        launch = MathF.Max(launch - (Clock.FixedDelta / settings.LaunchSeconds), 0);
        // The stronger of the two counts, not their sum, and a boost overrides both.
        target = settings.BoostShowsLines && whirlix.Boost.IsBoostActive ? 1 : MathF.Max(target, launch);
    }

    public void LateUpdate()
    {
        if (!gate.IsAllowed)
            intensity.Set(0);
        else
            intensity.Follow(target, target > intensity.Value ? settings.AttackSmoothTime : settings.ReleaseSmoothTime, World.Clock.Delta);

        lines.Show(intensity.Value > settings.VisibilityThreshold ? intensity.Value : 0, whirlix.Velocity);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<WhirlixEffectsSettings>().SpeedLines;
        lines = Object.Require<SpeedLines>();
        gate = SpinnerParticleFxGate.Of(World);
    }

    protected override void OnEnabled()
    {
        whirlix.PhaseChanged += StartAnew;
        whirlix.Thrown += FeelLaunch;
        whirlix.RunReset += Clear;
    }

    protected override void OnDisabled()
    {
        whirlix.PhaseChanged -= StartAnew;
        whirlix.Thrown -= FeelLaunch;
        whirlix.RunReset -= Clear;
        Clear();
    }

    /// <summary>The throw of the launcher is no acceleration of the whirlix, and felt on its own.</summary>
    private void StartAnew(WhirlixPhase phase) => (lastVelocity, launch) = (null, 0);

    /// <summary>
    /// A change of phase sets this back to 0, so Thrown has to come after it for the lines to show.
    /// </summary>
    private void FeelLaunch(float speedKmh) =>
        launch = Numbers.RisingShare(settings.LaunchMinSpeedKmh, settings.LaunchFullSpeedKmh, speedKmh);

    private void Clear()
    {
        StartAnew(WhirlixPhase.Attached);
        target = 0;
        intensity.Set(0);
        lines.Show(0, Vector3.Zero);
    }
}
