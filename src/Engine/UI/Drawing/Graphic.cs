namespace Engine.UI;

/// <summary>Something visible in a rectangle; one on an object. It may also be what a pointer meets.</summary>
public abstract class Graphic : UiComponent
{
    private Color paintedTint = Color.White;
    private bool isStale = true;
    private int rectVersion;

    public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>The alpha of <see cref="Color"/>.</summary>
    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    /// <summary>
    /// Multiplies <see cref="Color"/>; states of controls use it, so that the colour itself stays the owner's. Above 1 it makes the graphic lighter
    /// than its picture.
    /// </summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Whether a pointer stops here. An invisible graphic does too.</summary>
    public bool IsHitTarget { get; set; } = true;

    internal UiMesh Mesh { get; } = new();

    /// <summary>Whether it looks different from what was painted last.</summary>
    internal bool NeedsPainting => isStale || Tint != paintedTint || Rect.Version != rectVersion;

    /// <summary>Call it when something has changed that <see cref="Build"/> depends on.</summary>
    public void MarkChanged() => isStale = true;

    /// <summary>Leads to another tint in real time.</summary>
    public void FadeTint(Color target, float seconds) => Ui.Fades.Start(this, target, seconds);

    /// <summary>Draws the graphic into an empty mesh. Runs only after a change of the graphic, its size or the window.</summary>
    protected abstract void Build(UiMesh mesh);

    protected override void OnEnabled() => Ui.MarkTreeChanged();

    protected override void OnDisabled() => Ui.MarkTreeChanged();

    protected void Change<T>(ref T field, T value) => isStale |= Replace(ref field, value);

    /// <summary>Like <see cref="Change{T}"/>, for what also changes the size that the graphic wants.</summary>
    protected void ChangeContent<T>(ref T field, T value)
    {
        if (Replace(ref field, value))
            MarkContentChanged();
    }

    protected void MarkContentChanged()
    {
        isStale = true;
        if (IsRunning)
            Ui.Layouts.Mark(Rect);
    }

    internal void Refresh()
    {
        paintedTint = Tint;
        if (!isStale && Rect.Version == rectVersion && Mesh.Revision == Ui.Revision)
            return;

        isStale = false;
        rectVersion = Rect.Version;
        Mesh.Begin(Ui, Rect.Box);
        Build(Mesh);
    }
}
