using Engine.Graphics;

namespace Environment;

/// <summary>Lays snow or sand on everything of a level whose material has the keyword SETTLED, where it faces up.</summary>
/// <param name="color">Its alpha says how much lies there.</param>
public sealed class SettledCover(Color color) : Component
{
    private static readonly ShaderProperty Settled = "_Settled";

    private Vector4 before;

    protected override void OnEnabled()
    {
        var globals = RenderScene.Of(World).Globals;
        before = globals.GetVector(Settled);
        globals.Set(Settled, color);
    }

    protected override void OnDisabled() => RenderScene.Of(World).Globals.Set(Settled, before);
}
