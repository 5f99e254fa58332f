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

    /// <summary>Set to stand apart from all groups above.</summary>
    public bool IgnoresParentGroups { get; set; }

    /// <summary>Whether the groups at and above an object let it be used.</summary>
    public static bool AllowsInteraction(SceneObject target)
    {
        for (var at = target.Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<CanvasGroup>() is not { Enabled: true } group)
                continue;

            if (!group.Interactable)
                return false;

            if (group.IgnoresParentGroups)
                return true;
        }

        return true;
    }

    /// <summary>What the groups at and above an object leave of it, from 0 to 1.</summary>
    public static float AlphaAt(SceneObject target)
    {
        var alpha = 1f;
        for (var at = target.Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<CanvasGroup>() is not { Enabled: true } group)
                continue;

            alpha *= group.Alpha;
            if (group.IgnoresParentGroups)
                break;
        }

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

    private void RefreshControls()
    {
        var controls = new List<Control>();
        Object.CollectInChildren(controls, includeInactive: false);
        foreach (var control in controls)
            control.RefreshState();
    }
}
