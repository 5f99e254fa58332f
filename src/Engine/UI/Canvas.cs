namespace Engine.UI;

/// <summary>
/// The top of a piece of interface. Everything below it is drawn in the order of the tree, parents behind children.
/// Canvases follow each other by <see cref="SortingOrder"/>, higher in front; equal ones by age.
/// </summary>
/// <remarks>A canvas below another one belongs to it like any element, until it sets <see cref="OverridesSorting"/>.</remarks>
public sealed class Canvas : UiComponent
{
    public int SortingOrder { get; set => Change(ref field, value); }

    /// <summary>Takes a canvas inside another one out of its order, for example to lift a button above a dark layer.</summary>
    public bool OverridesSorting { get; set => Change(ref field, value); }

    /// <summary>Whether it has a place of its own among the canvases.</summary>
    public bool IsSorted => OverridesSorting || Transform.Parent?.Object.GetInParents<Canvas>() is null;

    protected override void OnEnabled()
    {
        _ = Rect;
        Ui.Tree.Add(this);
    }

    protected override void OnDisabled() => Ui.Tree.Remove(this);

    private void Change<T>(ref T field, T value)
    {
        if (Replace(ref field, value) && IsRunning)
            Ui.MarkTreeChanged();
    }
}
