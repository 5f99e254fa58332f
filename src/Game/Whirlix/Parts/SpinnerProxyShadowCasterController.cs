using Engine.Graphics;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix;

/// <summary>
/// The simple shape that casts the shadow of the whirlix in the place of the outlines of all its parts: on the lowest tiers always, on others
/// while it flies. It is as wide and as high as what the whirlix wears.
/// </summary>
public sealed class SpinnerProxyShadowCasterController : Component
{
    /// <summary>Of its size. Nobody sees a smaller one.</summary>
    private const float LeastShare = 0.15f;

    private readonly List<MeshRenderer> outlines = [];
    private UpgradeableShellVisuals shell = null!;
    private MeshRenderer shape = null!;
    private Vector3 size;
    private Vector3 place;
    private Vector3 fitted = Vector3.One;
    private bool isFlying;

    /// <summary>Of all that the whirlix wears.</summary>
    public float Width => fitted.X * size.X;

    /// <summary>
    /// Casts as if the whirlix were that much lower, so that its shadow lies below it instead of far aside, and smaller: the higher something
    /// flies, the less the sun is hidden behind it.
    /// </summary>
    /// <param name="metres">0 on the ground, where the whirlix casts its own shadow.</param>
    /// <param name="share">Of its size, 0 to 1.</param>
    public void CastFromBelow(float metres, float share)
    {
        SetFlying(metres > 0);
        if (!isFlying)
            return;

        shape.Enabled = share > LeastShare;
        Transform.LocalScale = fitted * MathF.Max(share, LeastShare);
        Transform.Position = Transform.Parent!.TransformPoint(place) - new Vector3(0, metres, 0);
    }

    protected override void OnCreated()
    {
        shape = Object.Require<MeshRenderer>();
        shape.ShadowCasting = ShadowCasting.StandIn;
        (size, place) = (shape.Mesh!.Bounds.Size, Transform.LocalPosition);
    }

    protected override void OnEnabled()
    {
        shell = Object.RequireInParents<UpgradeableShellVisuals>();
        shell.Dressed += Fit;
        Fit();
    }

    protected override void OnDisabled()
    {
        shell.Dressed -= Fit;
        SetFlying(false);
    }

    private void SetFlying(bool flies)
    {
        if (flies == isFlying)
            return;

        isFlying = flies;
        foreach (var outline in outlines)
            outline.Enabled = !flies;

        shape.Enabled = true;
        shape.ShadowCasting = flies ? ShadowCasting.ShadowsOnly : ShadowCasting.StandIn;
        (Transform.LocalPosition, Transform.LocalScale) = (place, fitted);
    }

    private void Fit()
    {
        SetFlying(false);
        outlines.Clear();
        var worn = Bounds.Empty;
        var toShape = Transform.Parent!.WorldToLocal;
        foreach (var part in shell.Object.GetAllInChildren<MeshRenderer>())
        {
            if (part.ShadowCasting != ShadowCasting.ShadowsOnly)
                continue;

            outlines.Add(part);
            worn = worn.Include(part.Mesh!.Bounds.Transform(part.Transform.LocalToWorld * toShape));
        }

        if (worn.IsEmpty)
            return;

        // It spins.
        var width = MathF.Max(worn.Size.X, worn.Size.Z) / size.X;
        Transform.LocalScale = fitted = new Vector3(width, worn.Max.Y / size.Y, width);
    }
}
