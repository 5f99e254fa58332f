namespace Engine.UI;

/// <summary>Calls its listeners when it is pressed and released.</summary>
public class Button : Control, IPointerClick
{
    public event Action? Clicked;

    /// <summary>Clicks it as a player would; nothing happens while it can't be used.</summary>
    public void Click()
    {
        if (IsUsable)
            Clicked?.Invoke();
    }

    public virtual void PointerClick(in PointerEvent pointer) => Click();
}
