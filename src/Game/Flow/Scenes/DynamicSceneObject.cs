namespace Managers;

/// <summary>
/// Shows its object, such as a camera or a part of the interface, only while its scene is the one that plays. So scenes that are
/// loaded side by side don't show each other's things. No scene of the game has one yet.
/// </summary>
public sealed class DynamicSceneObject : Component
{
    public required SceneType Scene { get; init; }

    /// <summary>For a scene that is loaded beside another one and shown later.</summary>
    public bool StartsHidden { get; init; }

    // It must hear of its scene while its object is switched off.
    protected override void OnCreated()
    {
        GameEvents.AdditiveSceneActivated += Follow;
        if (StartsHidden)
            Object.IsActiveSelf = false;
    }

    protected override void OnDestroyed() => GameEvents.AdditiveSceneActivated -= Follow;

    private void Follow(SceneType shown) => Object.IsActiveSelf = shown == Scene;
}
