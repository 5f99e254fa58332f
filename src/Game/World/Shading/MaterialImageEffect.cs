using Engine.Graphics;

namespace Environment;

/// <summary>Shows what the player sees through a material, which finds the picture in "_MainTex". That costs another pass over it.</summary>
public sealed class MaterialImageEffect(Material material) : Component
{
    private List<Material> effects = null!;

    protected override void OnCreated() => effects = RenderScene.Of(World).ImageEffects;

    protected override void OnEnabled() => effects.Add(material);

    protected override void OnDisabled() => effects.Remove(material);
}
