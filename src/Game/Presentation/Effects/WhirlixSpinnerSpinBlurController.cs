/*
 * Draws faint copies of the whirlix's joined parts, turned back against its spin. A change of the
 * shell or of the settings only asks for a rebuild; LateUpdate starts it once blur is on and
 * allowed and no other is under way, and RebuildAsync stores the finished trail. Submit draws from
 * that trail, with Strength deciding how far back the copies reach and how clear they are. Until a
 * first trail is there, or while Strength is 0, nothing is drawn.
 */
using Engine.Content;
using Engine.Graphics;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;
using Utilities;

namespace Kestrun.Whirlix.Fx;

/// <summary>Faint copies of the whirlix trail its spin, longer and clearer with speed.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class WhirlixSpinnerSpinBlurController : Renderer, ILateUpdate
{
    /// <summary>Copies are a little larger, or they would flicker where they lie in the surface of the whirlix.</summary>
    private const float Size = 1.015f;

    /// <summary>Nearer copies only blur the part itself.</summary>
    private const float MinGhostAngleBackDeg = 10;

    private static readonly ShaderProperty BaseColor = "_BaseColor";

    private WhirlixController whirlix = null!;
    private Transform model = null!;
    private GameSetttingsSO game = null!;
    private SpinGhostsSettings settings = null!;
    private QualityController? quality;
    private UpgradeableShellVisuals? shell;
    private SpinTrail? trail;
    private bool needsRebuild;
    private bool isRebuilding;

    public WhirlixSpinnerSpinBlurController() => ShadowCasting = ShadowCasting.Off;

    public bool BlurEnabled => settings.BlurEnabled;

    /// <summary>How many copies the parts have at most.</summary>
    public int SampleCount => trail?.Copies.Length ?? 0;

    public override Bounds Bounds => trail is null ? Bounds.Empty : trail.Mesh.Bounds.Transform(model.LocalToWorld).Expand(0.5f);

    /// <summary>
    /// The upper speed is held at least 0.01 km/h above the lower, so that equal settings still
    /// leave a range to divide by.
    /// </summary>
    private float Strength => BlurEnabled && IsAllowed && whirlix.HasLaunched
        && !whirlix.IsDisassembled && whirlix.VisualSpinDegreesPerSecond > settings.AngularVelocityCutoff
        ? Numbers.InverseLerp(settings.MinSpeedKmh, MathF.Max(settings.MaxSpeedKmh, settings.MinSpeedKmh + 0.01f), whirlix.GetPlanarSpeedKmh())
        : 0;

    private bool IsAllowed => quality is null || game.SpinnerSpinBlurEnabledTiers.Includes(quality.CurrentTier);

    public void SetBlurEnabled(bool enabled) => settings.BlurEnabled = enabled;

    public void LateUpdate()
    {
        if (needsRebuild && !isRebuilding && BlurEnabled && IsAllowed)
            RebuildAsync().Forget("Joining the parts of the whirlix for the ghosts of its spin");
    }

    protected override void Submit(DrawList draws)
    {
        if (trail is null || Strength is not (> 0 and var strength))
            return;

        var arc = settings.TrailArcDegAt(strength);
        var alpha = Numbers.Lerp(settings.MinGhostAlpha, settings.MaxGhostAlpha, strength);
        for (var i = 0; i < trail.Copies.Length; i++)
        {
            // The nearer to the whirlix, the closer together, and the fainter.
            var behind = 1 - MathF.Sqrt(i / (float)trail.Copies.Length);
            // The share only falls with i, so all later copies would be too near as well. With 4
            // copies and an arc of 40 degrees they lie 40, 20, 11.7 and 5.4 degrees back, and the
            // last is left out.
            if (arc * behind <= MinGhostAngleBackDeg)
                return;

            // Scaled and turned in the space of the model, before its own matrix applies, so the
            // copies go round its axis however it leans.
            var turn = Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Rotations.AngleAxis(-arc * behind, Vector3.UnitY));
            foreach (var material in trail.Copies[i])
                material.Set(BaseColor, material.GetColor(BaseColor) with { A = alpha * behind });

            draws.Add(trail.Mesh, trail.Copies[i], turn * model.LocalToWorld);
        }
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        model = whirlix.GetMotionOffsetPivot().Find("VisualSpinPivot") ?? whirlix.GetMotionOffsetPivot();
        shell = whirlix.Object.GetInChildren<UpgradeableShellVisuals>(includeInactive: true);
        game = World.Settings<GameSetttingsSO>();
        settings = World.Settings<WhirlixEffectsSettings>().SpinGhosts;
        quality = World.Find<QualityController>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        shell?.Dressed += RequestRebuild;
        World.Find<SettingsStore>()?.Changed += RequestRebuild;
        // Changes while this was disabled went unheard, so each enabling asks anew.
        RequestRebuild();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        shell?.Dressed -= RequestRebuild;
        World.Find<SettingsStore>()?.Changed -= RequestRebuild;
    }

    private void RequestRebuild() => needsRebuild = true;

    /// <summary>
    /// The request is cleared before the work begins, so one that comes meanwhile stays set and
    /// leads to another rebuild afterwards.
    /// </summary>
    private async Task RebuildAsync()
    {
        (needsRebuild, isRebuilding) = (false, true);
        try
        {
            trail = shell is null ? null : await SpinTrail.MakeAsync(shell, model, settings);
        }
        finally
        {
            // Also after a failure, or no rebuild could start again. The old trail then stays
            // until another request succeeds.
            isRebuilding = false;
        }
    }
}
