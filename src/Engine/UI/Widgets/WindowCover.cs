namespace Engine.UI;

/// <summary>Keeps its rectangle over the whole window, also where that is wider or higher than the canvas: for dark layers behind popups.</summary>
public sealed class WindowCover : UiComponent
{
    /// <summary>More than the window, because screens open with a small change of scale.</summary>
    private const float Reserve = 1.25f;

    protected override void OnEnabled()
    {
        Ui.SpaceChanged += Cover;
        Cover();
    }

    protected override void OnDisabled() => Ui.SpaceChanged -= Cover;

    private void Cover()
    {
        var window = Ui.Space.Window;
        Rect.Hang(new Vector2(0.5f), 0, 0, window.Width * Reserve, window.Height * Reserve);
        Transform.Position = new Vector3(window.Center, 0);
    }
}
