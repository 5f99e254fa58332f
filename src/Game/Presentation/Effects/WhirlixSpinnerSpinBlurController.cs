using Engine.Content;
using Engine.Graphics;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;
using Utilities;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Faint copies of the whirlix trail its spin, longer and clearer with speed. They are so few and so pale that its shape stays
/// as clear as ever.
/// </summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class WhirlixSpinnerSpinBlurController : Renderer, ILateUpdate
{
    /// <summary>They are a little larger, or they would flicker where they lie in the surface of the whirlix.</summary>
    private const float Size = 1.015f;

    private static readonly ShaderProperty BaseColor = "_BaseColor";

    private WhirlixController whirlix = null!;
    private Transform model = null!;
    private GameSetttingsSO game = null!;
    private SpinGhostsSettings settings = null!;
    private QualityController? quality;
    private Mesh? mesh;
    private bool needsRebuild = true;
    private bool isJoining;

    public WhirlixSpinnerSpinBlurController() => ShadowCasting = ShadowCasting.Off;

    public bool BlurEnabled => settings.BlurEnabled;

    public override Bounds Bounds => mesh is null ? Bounds.Empty : mesh.Bounds.Transform(model.LocalToWorld).Expand(0.5f);

    private float Strength => BlurEnabled && IsAllowed && whirlix.HasLaunched
        && !whirlix.IsDisassembled && whirlix.VisualSpinDegreesPerSecond > settings.AngularVelocityCutoff
        ? Numbers.InverseLerp(settings.MinSpeedKmh, settings.MaxSpeedKmh, whirlix.GetPlanarSpeedKmh())
        : 0;

    private bool IsAllowed => quality is null || game.SpinnerSpinBlurEnabledTiers.Includes(quality.CurrentTier);

    public void SetBlurEnabled(bool enabled) => settings.BlurEnabled = enabled;

    public void LateUpdate()
    {
        AddGhosts();
        if (needsRebuild && !isJoining)
            JoinPartsAsync().Forget("Joining the parts of the whirlix for the ghosts of its spin");
    }

    protected override void Submit(DrawList draws)
    {
        if (mesh is null || Strength is not (> 0 and var strength))
            return;

        var arc = Numbers.Lerp(settings.MinTrailArcDeg, settings.MaxTrailArcDeg, strength);
        var alpha = Numbers.Lerp(settings.MinGhostAlpha, settings.MaxGhostAlpha, strength);
        for (var i = 0; i < settings.Samples; i++)
        {
            // The nearer to the whirlix, the closer together, and the fainter where they cover it.
            var behind = 1 - MathF.Sqrt(i / (float)settings.Samples);
            Materials[i].Set(BaseColor, Color.White with { A = alpha * behind });
            var turn = Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Rotations.AngleAxis(-arc * behind, Vector3.UnitY));
            draws.Add(mesh, 0, Materials[i], turn * model.LocalToWorld);
        }
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        model = whirlix.GetMotionOffsetPivot().Find("VisualSpinPivot") ?? whirlix.GetMotionOffsetPivot();
        game = World.Settings<GameSetttingsSO>();
        settings = World.Settings<WhirlixEffectsSettings>().SpinGhosts;
        quality = World.Find<QualityController>();
        if (whirlix.Object.GetInChildren<UpgradeableShellVisuals>(includeInactive: true) is { } shell)
            shell.Dressed += () => needsRebuild = true;

        AddGhosts();
    }

    /// <summary>Each has a material, as each has a strength of its own.</summary>
    private void AddGhosts()
    {
        while (Materials.Count < settings.Samples)
            Materials.Add(new Material(Material.StandardShader, $"Spin ghost {Materials.Count}").MakeTransparent());
    }

    /// <summary>
    /// One mesh of all parts, in the coarse outlines that throw their shadows. So each ghost is a single draw. New parts come in scenes that
    /// must not stutter, so another thread does it.
    /// </summary>
    private async Task JoinPartsAsync()
    {
        (needsRebuild, isJoining) = (false, true);
        try
        {
            Matrix4x4.Invert(model.LocalToWorld, out var toModel);
            var parts = model.Object.GetAllInChildren<MeshRenderer>().FindAll(static part => part.ShadowCasting == ShadowCasting.ShadowsOnly)
                .ConvertAll(part => (part.Mesh!, part.Transform.LocalToWorld * toModel));
            mesh = parts.Count > 0 ? await Task.Run(() => Join(parts)) : null;
        }
        finally
        {
            isJoining = false;
        }
    }

    private Mesh Join(List<(Mesh Mesh, Matrix4x4 Place)> parts)
    {
        var joined = new MeshJoiner();
        foreach (var (part, place) in parts)
        {
            var turn = Quaternion.CreateFromRotationMatrix(place);
            joined.Add(part, [Materials[0]], corner => (Vector3.Transform(corner, place), turn));
        }

        return joined.Build("Spin ghost");
    }
}
