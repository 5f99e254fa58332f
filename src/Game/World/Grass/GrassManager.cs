using Engine.Graphics;
using Engine.Platform;
using Game.World.Grass;

namespace TheOrvanel;

/// <summary>The grass of a level. What cuts it reaches all of its meadows from here.</summary>
[ExecutionOrder(AfterCutters)]
public sealed class GrassManager : Component, ILateUpdate
{
    private const int AfterCutters = 1;

    private static readonly List<GrassManager> Running = [];

    private readonly List<GrassSystem> systems = [];
    private readonly List<CutTuft> cut = new(256);
    private readonly List<CutTuft> low = [];
    private MownGround lawn = null!;

    /// <summary>Once a cut, with all tufts that fell and the way of what cut them.</summary>
    public event Action<IReadOnlyList<CutTuft>, Vector3>? GrassCut;

    static GrassManager() => StaticState.OnReset(Running.Clear);

    /// <summary>In every level that there is.</summary>
    public static void CutEverywhere(Vector3 from, Vector3 to, float radius)
    {
        foreach (var manager in Running)
            manager.CutGrass(from, to, radius);
    }

    /// <summary>Lets everything that was cut stand again at once.</summary>
    public static void ResetCutStateOnAllManagers()
    {
        GrassCutFrameMarker.Reset();
        foreach (var manager in Running)
            manager.ResetCutState();
    }

    public void RegisterSystem(GrassSystem system) => systems.Add(system);

    public void UnregisterSystem(GrassSystem system) => systems.Remove(system);

    /// <summary>Cuts what something has passed on its way.</summary>
    public void CutGrass(Vector3 from, Vector3 to, float radius)
    {
        cut.Clear();
        foreach (var system in systems)
            system.Cut(from, to, radius, cut);

        foreach (var tuft in cut)
            lawn.Mow(tuft);

        if (cut.Count > 0)
            GrassCut?.Invoke(cut, to - from);
    }

    public void LateUpdate()
    {
        low.Clear();
        foreach (var system in systems)
            system.Grow(World.Clock.Delta, low);

        lawn.Show(low);
    }

    public void ResetCutState()
    {
        lawn.Clear();
        foreach (var system in systems)
            system.ResetCutState();
    }

    protected override void OnCreated() => lawn = new MownGround(World);

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);
}
