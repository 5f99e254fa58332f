using Engine.Effects;
using QL.Haptic;

namespace Kestrun.Whirlix.Fx;

/// <summary>A ring of dust spreads where the whirlix comes down from a ramp, which is also felt, and wherever it skips.</summary>
public sealed class LandingDust(ParticleSystem ring) : Component
{
    private const int Puffs = 28;

    /// <summary>Lower, grass would hide it.</summary>
    private const float Height = 0.4f;

    private WhirlixController whirlix = null!;

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled()
    {
        whirlix.Skip.Bounced += Puff;
        whirlix.Flight.TouchedDown += Land;
    }

    protected override void OnDisabled()
    {
        whirlix.Skip.Bounced -= Puff;
        whirlix.Flight.TouchedDown -= Land;
    }

    private void Land()
    {
        Puff(1);
        HapticService.PlayPreset(HapticPresetId.RampJumpMedium);
    }

    private void Puff(float strength) =>
        ring.EmitAt(whirlix.Transform.Position + new Vector3(0, Height, 0), (int)(Puffs * strength));
}
