using Engine.Graphics;
using Game.World;
using Game.World.Lighting;
using RemoteConfig;
using Utilities;

namespace Environment;

/// <summary>Lets the view through a level follow the quality and the player's variants while the level stands.</summary>
/// <param name="air">Of the level.</param>
public sealed class LevelViewDistanceQualityBinder(RenderSettings air, EnvironmentLighting lighting) : Component
{
    private QualityController? quality;

    /// <summary>Brings the land that comes into view.</summary>
    public SegmentStreamController? Land { get; init; }

    [Inject]
    public IRemoteConfig? Remote { get; set; }

    protected override void OnCreated() => quality = World.Find<QualityController>();

    protected override void OnEnabled()
    {
        quality?.TierChanged += Reapply;
        Remote?.AddFetchedListener(Reapply);
        Reapply();
    }

    protected override void OnDisabled()
    {
        quality?.TierChanged -= Reapply;
        Remote?.RemoveFetchedListener(Reapply);
    }

    private void Reapply(QualityLevel tier) => Reapply();

    private void Reapply()
    {
        ViewDistanceResolver.Resolve(air, lighting, quality?.GetCurrentAllowedBand() ?? QualityBand.High, Remote?.SeesFar() == true);
        Land?.ClearMetresAhead = air.ViewEnd ?? 0;
    }
}
