using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>A ring of dust spreads where the whirlix comes down from a ramp, and wherever it skips.</summary>
public sealed class LandingDust(ParticleSystem ring) : Component
{
    private const int Puffs = 20;

    private WhirlixController whirlix = null!;

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled()
    {
        whirlix.Skip.Bounced += Puff;
        whirlix.Flight.Ending += Land;
    }

    protected override void OnDisabled()
    {
        whirlix.Skip.Bounced -= Puff;
        whirlix.Flight.Ending -= Land;
    }

    private void Land() => Puff(1);

    private void Puff(float strength) => ring.EmitAt(whirlix.Transform.Position, (int)(Puffs * strength));
}
