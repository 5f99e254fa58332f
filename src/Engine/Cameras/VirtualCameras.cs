namespace Engine.Cameras;

/// <summary>The enabled virtual cameras of a world in the order in which they were enabled.</summary>
internal sealed class VirtualCameras
{
    private readonly List<VirtualCamera> cameras = [];

    /// <summary>The one that should be shown now.</summary>
    public VirtualCamera? Best
    {
        get
        {
            VirtualCamera? best = null;
            foreach (var camera in cameras)
            {
                if (best is null || camera.Priority >= best.Priority)
                    best = camera;
            }

            return best;
        }
    }

    public static VirtualCameras Of(GameWorld world) => world.Find<VirtualCameras>() ?? world.AddModule(new VirtualCameras());

    public void Add(VirtualCamera camera) => cameras.Add(camera);

    public void Remove(VirtualCamera camera) => cameras.Remove(camera);

    /// <summary>Hidden ones move along, so that a blend finds them where they belong.</summary>
    public void Follow(float delta)
    {
        foreach (var camera in cameras)
            camera.Follow(delta);
    }
}
