
namespace UI.Screens;

/// <summary>A part of a screen that starts afresh every time the screen is shown.</summary>
public interface IScreenInitializable
{
    void Initialize();
}

/// <summary>
/// A full screen or a popup. The screen loader makes one of a type when it is first needed and shows and hides it from then on.
/// </summary>
public class UIScreen : Component
{
    private readonly List<IScreenInitializable> parts = [];

    /// <summary>Activates the screen and fades it in.</summary>
    public virtual void Show()
    {
        Object.IsActiveSelf = true;
        foreach (var part in parts)
            part.Initialize();
    }

    public virtual void Hide(bool destroy)
    {
        if (destroy)
            Object.Destroy();
        else
            Object.IsActiveSelf = false;
    }

    protected override void OnCreated() => Object.CollectInChildren(parts, includeInactive: true);
}
