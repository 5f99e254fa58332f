namespace Engine.UI;

/// <summary>A component of the interface: it always has a rectangle beside it.</summary>
public abstract class UiComponent : Component
{
    private UiRect? rect;
    private UserInterface? ui;

    public UiRect Rect => rect ??= Object.GetOrAdd<UiRect>();

    protected internal UserInterface Ui => ui ??= World.Get<UserInterface>();

    /// <returns>Whether the field held something else before.</returns>
    protected static bool Replace<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;

        field = value;
        return true;
    }
}
