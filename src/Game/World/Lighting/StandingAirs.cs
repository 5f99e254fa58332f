using Engine.Graphics;

namespace Game.World.Lighting;

/// <summary>
/// Shows one of all airs that stand in a world. The next level may come before the last one goes, or while a film is shown: each
/// leaves without a trace then, in whatever order they go.
/// </summary>
internal sealed class StandingAirs
{
    private readonly List<EnvironmentLightingApplier> standing = [];
    private readonly RenderScene scene;
    private readonly RenderSettings without;

    private StandingAirs(RenderScene scene) => (this.scene, without) = (scene, scene.Settings);

    public static StandingAirs Of(GameWorld world) => world.Find<StandingAirs>() ?? world.AddModule(new StandingAirs(RenderScene.Of(world)));

    public void Add(EnvironmentLightingApplier air)
    {
        standing.Insert(standing.FindLastIndex(other => other.Priority <= air.Priority) + 1, air);
        Show();
    }

    public void Remove(EnvironmentLightingApplier air)
    {
        standing.Remove(air);
        Show();
    }

    private void Show() => scene.Settings = standing.Count > 0 ? standing[^1].Air : without;
}
