using Engine.Effects;
using Engine.Graphics;

namespace SpinnerChest.Idle;

/// <summary>What the chest does to the light around it: the treasure lights up the lid, and the podium is darker below.</summary>
internal sealed class ChestLight
{
    private const float ShadowStrength = 0.42f;

    /// <summary>From this height on the chest no longer darkens the podium.</summary>
    private const float VanishHeight = 1.4f;

    private readonly Material wood;
    private readonly MeshRenderer shadow;

    public ChestLight(Transform chest, Transform lid)
    {
        MeshRenderer[] shapes = [.. lid.Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
        var dull = shapes.SelectMany(static shape => shape.Materials).First(static material => material.GetFloat("_OwnLight") == 0);
        wood = dull.Copy();
        foreach (var shape in shapes)
            shape.Materials[shape.Materials.IndexOf(dull)] = wood;

        var place = new SceneObject("Shadow", chest.Parent!).Transform;
        place.SetLocalPose(new Vector3(0, 0.012f, 0), chest.LocalRotation * Rotations.FromEuler(90, 0, 0));
        place.LocalScale = new Vector3(1.9f, 1.45f, 1);
        shadow = place.Object.Add(new MeshRenderer
        {
            Mesh = ParticleMeshes.Quad,
            Material = new Material("blob", "Chest shadow") { CastsShadows = false }.MakeTransparent(),
        });
    }

    public void Show(float radiance, float lift)
    {
        wood.Set("_OwnLight", 0.75f * radiance);
        shadow.Overrides.Set("_Strength", ShadowStrength * Numbers.Clamp01(1 - (lift / VanishHeight)));
    }
}
