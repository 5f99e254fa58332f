namespace Engine.UI;

/// <summary>A switch with two positions.</summary>
public sealed class Toggle : Control, IPointerClick
{
    private bool isOn;

    /// <summary>After a change, whoever made it.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;

            SetQuietly(value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Shown only while the toggle is on.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Sets the position without raising <see cref="Changed"/>.</summary>
    public void SetQuietly(bool value)
    {
        isOn = value;
        ShowMark();
    }

    public void PointerClick(in PointerEvent pointer)
    {
        if (IsUsable)
            IsOn = !IsOn;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowMark();
    }

    private void ShowMark()
    {
        if (Mark.Exists())
            Mark.IsActiveSelf = isOn;
    }
}
