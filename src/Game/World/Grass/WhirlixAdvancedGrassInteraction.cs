using Kestrun.Whirlix;
using TheOrvanel;

namespace Game.World.Grass;

/// <summary>
/// Lets the whirlix mow the grass during a run, and only then. All grass stands again when the run is reset; until then the
/// blades around a whirlix at rest stay bent.
/// </summary>
public sealed class WhirlixAdvancedGrassInteraction : Component
{
    private WhirlixController whirlix = null!;
    private GrassCutter cutter = null!;

    protected override void OnCreated()
    {
        whirlix = Object.Require<WhirlixController>();
        cutter = Object.Require<GrassCutter>();
    }

    protected override void OnEnabled()
    {
        whirlix.PhaseChanged += ApplyPhase;
        whirlix.RunReset += GrassManager.ResetCutStateOnAllManagers;
        ApplyPhase(whirlix.Phase);
    }

    protected override void OnDisabled()
    {
        whirlix.PhaseChanged -= ApplyPhase;
        whirlix.RunReset -= GrassManager.ResetCutStateOnAllManagers;
        ApplyPhase(WhirlixPhase.Attached);
    }

    private void ApplyPhase(WhirlixPhase phase)
    {
        cutter.Enabled = phase == WhirlixPhase.Spinning;
        if (cutter.Enabled)
            GameLog.Info("[Boot] AdvancedGrass cut/trample ENABLED (Spinning)");
    }
}
