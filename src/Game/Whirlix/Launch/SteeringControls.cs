/*
 * Switches the objects that carry the steering sticks on and off when the whirlix changes phase or
 * the screen changes. Both events lead to one decision, made from the phase and the popup state,
 * and only a changed result touches the scene.
 */
using Engine.Content;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>Shows what the player steers with while a run goes on and no popup covers it.</summary>
public sealed class SteeringControls : Component
{
    private LauncherHandlingSO handling = null!;
    private List<SceneObject> controls = [];
    private bool isShown;

    protected override void OnCreated() => handling = World.Settings<LauncherHandlingSO>();

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += Follow;
        GameEvents.ScreenChanged += Follow;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        GameEvents.ScreenChanged -= Follow;
    }

    /// <summary>
    /// Sticks that share a canvas give the same object, which Show then lists once.
    /// </summary>
    private static SceneObject ObjectOf(Component stick) => stick.Object.GetInParents<Canvas>()?.Object ?? stick.Object;

    private void Follow(WhirlixPhase phase)
    {
        // A win only prolongs what is visible: once a popup has hidden the controls during Win,
        // isShown is false and closing it doesn't bring them back.
        var stays = phase == WhirlixPhase.Win && isShown && handling.SteeringStaysAfterWin;
        Show((phase == WhirlixPhase.Spinning || stays) && !IdleScreenInputGate.IsSuspendedByPopup);
    }

    private void Follow(ScreenType screen) => Follow(CurrentWhirlix.Instance.Phase);

    private void Show(bool visible)
    {
        if (visible == isShown)
            return;

        isShown = visible;
        // Screens bring their sticks, and may be others by the next run.
        if (visible)
            controls = [.. World.FindAll<ISteeringStick>(includeInactive: true).OfType<Component>().Select(ObjectOf).Distinct()];

        foreach (var control in controls)
        {
            // Hiding uses the list made when showing, and objects in it may have been destroyed
            // since.
            if (control.Exists())
                control.IsActiveSelf = visible;
        }
    }
}
