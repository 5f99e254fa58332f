using Engine.UI;

namespace Game.UI;

/// <summary>Takes taps and is not seen. Keys don't lead there, so it suits what is no part of the game.</summary>
public sealed class TapArea : UiComponent, IPointerClick
{
    public event Action? Tapped;

    public static TapArea Add(UiRect parent, string name)
    {
        var area = parent.NewChild<Image>(name);
        area.Color = Color.Clear;
        return area.Object.Add<TapArea>();
    }

    public void PointerClick(in PointerEvent pointer) => Tapped?.Invoke();
}
