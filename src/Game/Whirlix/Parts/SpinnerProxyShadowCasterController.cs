using Engine.Graphics;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix;

/// <summary>
/// The simple shape that casts the shadow of the whirlix on the lowest tiers, in the place of the outlines of all its parts. It is as wide and
/// as high as what the whirlix wears.
/// </summary>
public sealed class SpinnerProxyShadowCasterController : Component
{
    private UpgradeableShellVisuals shell = null!;
    private Vector3 size;

    protected override void OnCreated()
    {
        var shape = Object.Require<MeshRenderer>();
        shape.ShadowCasting = ShadowCasting.StandIn;
        size = shape.Mesh!.Bounds.Size;
    }

    protected override void OnEnabled()
    {
        shell = Object.RequireInParents<UpgradeableShellVisuals>();
        shell.Dressed += Fit;
        Fit();
    }

    protected override void OnDisabled() => shell.Dressed -= Fit;

    private void Fit()
    {
        var worn = Bounds.Empty;
        var toShape = Transform.Parent!.WorldToLocal;
        foreach (var part in shell.Object.GetAllInChildren<MeshRenderer>())
        {
            if (part.ShadowCasting == ShadowCasting.ShadowsOnly)
                worn = worn.Include(part.Mesh!.Bounds.Transform(part.Transform.LocalToWorld * toShape));
        }

        if (worn.IsEmpty)
            return;

        // It spins.
        var width = MathF.Max(worn.Size.X, worn.Size.Z) / size.X;
        Transform.LocalScale = new Vector3(width, worn.Max.Y / size.Y, width);
    }
}
