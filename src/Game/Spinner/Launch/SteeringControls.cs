using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>Shows what the player steers with during a run, and at no other time.</summary>
public sealed class SteeringControls(GameWorld world)
{
    private List<SceneObject> controls = [];

    public void Show(bool visible)
    {
        // Screens bring their sticks, and may be others by the next run.
        if (visible)
            controls = [.. world.FindAll<ISteeringStick>(includeInactive: true).OfType<Component>().Select(ObjectOf).Distinct()];

        foreach (var control in controls)
        {
            if (control.Exists())
                control.IsActiveSelf = visible;
        }
    }

    private static SceneObject ObjectOf(Component stick) => stick.Object.GetInParents<Canvas>()?.Object ?? stick.Object;
}
