using Engine.Graphics;
using Game.World.Ground;
using Kestrun.LevelDesign;
using Utilities;

namespace Game.World.Courses;

/// <summary>A stretch of land, road or water in all its levels of detail, which many renderers may share.</summary>
/// <param name="levels">From fine to coarse. Null draws nothing.</param>
internal sealed class StretchMeshes(params Mesh?[] levels)
{
    public Bounds Bounds { get; } = levels.OfType<Mesh>().Aggregate(Bounds.Empty, static (all, mesh) => all.Include(mesh.Bounds));

    public Mesh? this[int level] => levels[level];
}

/// <summary>Draws a stretch in one of its levels of detail.</summary>
/// <param name="mustFit">What is driven on stays exact near the camera, whatever the quality.</param>
/// <param name="pixelError">What the level asks for.</param>
internal sealed class StretchRenderer(StretchMeshes meshes, bool mustFit, TerrainPixelErrorOverride? pixelError = null) : Renderer
{
    /// <summary>By how many metres most of the land is off in the second and in the last level.</summary>
    private static readonly float[] Errors = [0.1f, 0.425f];

    /// <summary>That a metre fills one metre ahead, in a window 960 high and by the camera of a run.</summary>
    private const float Pixels = 800;

    private RenderScene? scene;
    private QualityController? quality;
    private GroundMarks? marks;

    public override Bounds Bounds => meshes.Bounds;

    /// <summary>In place of <see cref="Renderer.Material"/>, for what can show marks.</summary>
    public MarkedGround? Look
    {
        get;
        init => (field, Material) = (value, value?.Plain);
    }

    /// <summary>One can be below it, as below a bridge. Then it fades where it covers the subject of the camera.</summary>
    public bool HangsOver { get; init; }

    private QualityPreset Preset => quality?.Preset ?? QualityPreset.Usual;

    protected override void Submit(DrawList draws)
    {
        if (draws.IsShadowPass && !Preset.TerrainShadowCastingEnabled)
            return;

        var eye = draws.CameraToWorld.Translation.Z;
        var away = MathF.Abs(eye - Math.Clamp(eye, Bounds.Min.Z, Bounds.Max.Z));
        var level = mustFit ? 0 : Math.Min(scene!.Pipeline.MaximumLodLevel, Errors.Length);
        var allowed = AllowedPixelError();
        while (level < Errors.Length && Errors[level] * Pixels < away * allowed)
            level++;

        if (HangsOver)
            draws.Place(Bounds, Fading.WhereItCovers);

        if (meshes[level] is { } mesh)
            draws.Add(mesh, 0, Look?.For(marks!, Bounds) ?? Material!, Matrix4x4.Identity, UsedOverrides);
    }

    protected override void OnCreated() =>
        (scene, quality, marks) = (RenderScene.Of(World), World.Find<QualityController>(), GroundMarks.Of(World));

    private float AllowedPixelError() =>
        (quality is null ? null : pixelError?.For(quality.GetCurrentAllowedBand())) ?? Preset.TerrainPixelError;
}
