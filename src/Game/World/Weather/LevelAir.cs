using Engine.Effects;
using Engine.Graphics;

namespace Environment.Props;

/// <summary>Fills the air of a level, in a run and between runs, where the quality pays for it.</summary>
public sealed class LevelAir(AirLook look) : Component, IFrameUpdate
{
    private static readonly ShaderProperty Shimmer = "_Shimmer";

    private AmbientFxGate gate = null!;
    private ParticleVeil[] veils = [];

    public void FrameUpdate()
    {
        foreach (var veil in veils)
            veil.Enabled = gate.IsAllowed;
    }

    protected override void OnCreated()
    {
        gate = new AmbientFxGate(World);
        veils = look.AddTo(Object);
    }

    protected override void OnEnabled()
    {
        RenderScene.Of(World).Globals.Set(Shimmer, look.Shimmer);
        look.Wind.Blow(World);
    }

    protected override void OnDisabled() => RenderScene.Of(World).Globals.Set(Shimmer, 0);
}
