namespace Engine.UI;

/// <summary>
/// Covers the canvas, and in a wider window moves out to one side with all that it holds. What stands at the edge of a portrait
/// window then doesn't hang in the middle of a landscape one.
/// </summary>
public sealed class WindowSide : UiComponent
{
    private bool isRight;

    public static UiRect Left(UiRect parent) => Add(parent, "Left side", isRight: false);

    public static UiRect Right(UiRect parent) => Add(parent, "Right side", isRight: true);

    protected override void OnEnabled()
    {
        Ui.SpaceChanged += Move;
        Move();
    }

    protected override void OnDisabled() => Ui.SpaceChanged -= Move;

    private static UiRect Add(UiRect parent, string name, bool isRight)
    {
        var side = parent.NewChild(name).Fill();
        side.Object.Add(new WindowSide { isRight = isRight });
        return side;
    }

    private void Move()
    {
        var window = Ui.Space.Window;
        Rect.AnchoredPosition = new Vector2(isRight ? MathF.Max(window.Right - CanvasSpace.Width, 0) : MathF.Min(window.X, 0), 0);
    }
}
