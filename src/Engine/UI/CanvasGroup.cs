namespace Engine.UI;

/// <summary>Fades, locks or makes permeable everything below it. Groups below groups add up.</summary>
public sealed class CanvasGroup : UiComponent
{
    private bool interactable = true;

    /// <summary>0 to 1. A group at 0 is not drawn but still takes pointers, unless <see cref="BlocksPointer"/> says no.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>False makes every button below look and act disabled.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (Replace(ref interactable, value) && IsRunning)
                RefreshControls();
        }
    }

    /// <summary>False lets pointers fall through to what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>Pointers also meet what is below when a group above lets them fall through: for what is pressed without being seen.</summary>
    public bool KeepsPointer { get; set; }

    private CanvasGroup? Above => FindFrom(Transform.Parent);

    /// <summary>Whether the groups at and above an object let it be used.</summary>
    public static bool AllowsInteraction(SceneObject target)
    {
        for (var group = FindFrom(target.Transform); group is not null; group = group.Above)
        {
            if (!group.Interactable)
                return false;
        }

        return true;
    }

    /// <summary>What the groups at and above an object leave of it, from 0 to 1.</summary>
    public static float AlphaAt(SceneObject target)
    {
        var alpha = 1f;
        for (var group = FindFrom(target.Transform); group is not null; group = group.Above)
            alpha *= group.Alpha;

        return alpha;
    }

    protected override void OnEnabled()
    {
        Ui.MarkTreeChanged();
        if (!interactable)
            RefreshControls();
    }

    protected override void OnDisabled()
    {
        Ui.MarkTreeChanged();
        if (!interactable)
            RefreshControls();
    }

    /// <summary>The next group that counts, beginning at a place and going up.</summary>
    private static CanvasGroup? FindFrom(Transform? place)
    {
        for (; place is not null; place = place.Parent)
        {
            if (place.Object.Get<CanvasGroup>() is { Enabled: true } group)
                return group;
        }

        return null;
    }

    private void RefreshControls()
    {
        var controls = new List<Control>();
        Object.CollectInChildren(controls, includeInactive: false);
        foreach (var control in controls)
            control.RefreshState();
    }
}
