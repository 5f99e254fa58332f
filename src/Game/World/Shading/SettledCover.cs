using Engine.Graphics;

namespace Environment;

/// <summary>Lays snow or sand on everything of a level whose material has the keyword SETTLED, where it faces up.</summary>
/// <param name="color">Its alpha says how much lies there.</param>
public sealed class SettledCover(Color color) : Component
{
    private static readonly ShaderProperty Settled = "_Settled";

    protected override void OnEnabled() => RenderScene.Of(World).Globals.Set(Settled, color);

    protected override void OnDisabled() => RenderScene.Of(World).Globals.Set(Settled, Color.Clear);
}
