using Engine.Effects;
using Game.World.Ground;

namespace Kestrun.Whirlix.Fx;

/// <summary>A ring of the ground's own dust spreads where the whirlix comes down from a ramp, and wherever it skips.</summary>
public sealed class LandingDust(ParticleSystem ring) : Component
{
    private const int Puffs = 28;

    /// <summary>Lower, grass would hide it.</summary>
    private const float Height = 0.4f;

    private WhirlixController whirlix = null!;
    private SpinnerParticleFxGate gate = null!;
    private GroundColors colors = null!;

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        gate = SpinnerParticleFxGate.Of(World);
        colors = new GroundColors(World);
    }

    protected override void OnEnabled()
    {
        whirlix.Skip.Bounced += Puff;
        whirlix.Flight.TouchedDown += Land;
        whirlix.RunReset += Clear;
    }

    protected override void OnDisabled()
    {
        whirlix.Skip.Bounced -= Puff;
        whirlix.Flight.TouchedDown -= Land;
        whirlix.RunReset -= Clear;
    }

    private void Land() => Puff(1);

    private void Puff(float strength)
    {
        if (!gate.IsAllowed)
            return;

        var place = whirlix.Transform.Position;
        // Dust is paler than what it comes from.
        ring.StartColor = Color.Lerp(colors.At(place, whirlix.CurrentSurfaceType), Color.White, 0.45f);
        ring.EmitAt(place + new Vector3(0, Height, 0), (int)(Puffs * strength));
    }

    private void Clear() => ring.Clear();
}
