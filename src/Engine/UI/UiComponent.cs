namespace Engine.UI;

/// <summary>A component of the interface: it always has a rectangle beside it.</summary>
public abstract class UiComponent : Component
{
    private UiRect? rect;
    private UserInterface? ui;

    public UiRect Rect => rect ??= Object.GetOrAdd<UiRect>();

    protected internal UserInterface Ui => ui ??= World.Get<UserInterface>();
}
