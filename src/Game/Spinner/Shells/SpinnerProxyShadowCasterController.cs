using Engine.Graphics;

namespace Kestrun.Whirlix;

/// <summary>
/// The simple shape that casts the shadow of the whirlix on the lowest tiers, in the place of the outlines of all its parts. It grows with the
/// upgrades, as the whirlix does.
/// </summary>
public sealed class SpinnerProxyShadowCasterController : Component
{
    /// <summary>Of a whirlix without upgrades, compared to one with all.</summary>
    private const float LeastSize = 0.6f;

    private WhirlixController whirlix = null!;

    [Inject]
    public IWhirlixStatsProvider? Stats { get; set; }

    protected override void OnCreated() => Object.Require<MeshRenderer>().ShadowCasting = ShadowCasting.StandIn;

    protected override void OnEnabled()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        whirlix.PhaseChanged += Fit;
        Fit(whirlix.Phase);
    }

    protected override void OnDisabled() => whirlix.PhaseChanged -= Fit;

    private void Fit(WhirlixPhase phase)
    {
        // At the end of a won run the next level counts already, and nothing is bought there.
        if (phase is WhirlixPhase.Stopped or WhirlixPhase.Win)
            return;

        var progress = Stats?.GetCurrentStats()?.GetUpgradeProgress(Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner)) ?? 0;
        Transform.LocalScale = new Vector3(Numbers.Lerp(LeastSize, 1, progress));
    }
}
