using RemoteConfig;

namespace Game.Levels;

/// <summary>Shows a rail of the course, or what belongs to one, only to players of the variant "RAIL_A".</summary>
public sealed class RailAbObjectVisibility : Component
{
    [Inject]
    public IRemoteConfig? Remote { get; set; }

    /// <summary>Below this component's object, since that has to stay awake.</summary>
    public required SceneObject TargetObject { get; init; }

    protected override void OnEnabled()
    {
        Remote?.AddFetchedListener(Apply);
        Apply();
    }

    protected override void OnDisabled() => Remote?.RemoveFetchedListener(Apply);

    private void Apply() => TargetObject.IsActiveSelf = Remote?.ShowsRails() == true;
}

public static class RailVariants
{
    public static bool ShowsRails(this IRemoteConfig remote) => remote.GetString("railAb") == "RAIL_A";
}
