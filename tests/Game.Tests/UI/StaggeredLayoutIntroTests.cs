/*
 * Checks an intro that moves and fades the rows of a list in one by one while a vertical layout
 * owns their places. The motion is linear with round numbers, so the height and alpha of each row
 * can be worked out for any moment. Look reads both from the rows that are active.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class StaggeredLayoutIntroTests : IDisposable
{
    private readonly UiWorld ui = new();
    private readonly StaggeredLayoutIntro intro = new()
    {
        Motion = new RowMotion { RowIntroFromOffset = new(100, 80), RowIntroDuration = 0.3f, RowIntroStagger = 0.2f, RowIntroEase = Ease.Linear },
    };
    private readonly UiRect list;
    private readonly UiRect[] rows;

    public StaggeredLayoutIntroTests()
    {
        var layout = ui.Canvas.NewChild<VerticalLayout>("List");
        layout.Spacing = 10;
        layout.Object.Add<SizeFitter>().FitsHeight = true;
        list = layout.Rect;
        rows = [.. Enumerable.Range(0, 3).Select(index => list.NewChild($"Row {index}"))];
        // The hidden row takes neither room nor a turn: the other two rest at -50 and -160, being
        // 100 high with a gap of 10.
        rows[1].Object.IsActiveSelf = false;
    }

    public void Dispose() => ui.Dispose();

    [Fact]
    public void Rows_come_in_one_after_the_other_while_their_list_keeps_its_size()
    {
        ui.Run(0.02);
        var side = rows[0].AnchoredPosition.X;
        intro.PlayChildren(list);
        // Both begin 80 above their rest: -50 + 80 is 30 and -160 + 80 is -80.
        Assert.Equal([(30, 0), (-80, 0)], Look());
        // The offset of 100 to the side has no effect in a vertical list.
        Assert.Equal(side, rows[0].AnchoredPosition.X);

        ui.Run(0.15);
        // Half of 0.3 seconds leaves half of the 80 to go, so -10. The second row starts only at
        // 0.2.
        Assert.Equal([(-10, 0.5f), (-80, 0)], Look());

        ui.Run(0.2);
        Assert.Equal([(-50, 1), (-120, 0.5f)], Look());
        Assert.Equal(210, list.Size.Y);

        ui.Run(0.2);
        // The intro is over by 0.5 seconds, after which the layout must make room for a new row
        // again.
        rows[1].Object.IsActiveSelf = true;
        ui.Run(0.02);
        Assert.Equal([(-50, 1), (-160, 1), (-270, 1)], Look());
        Assert.Equal(320, list.Size.Y);
    }

    [Fact]
    public void An_intro_that_is_stopped_or_starts_again_leaves_no_row_behind()
    {
        intro.PlayChildren(list);
        ui.Run(0.1);
        intro.PlayChildren(list);
        ui.Run(0.1);
        intro.Stop();

        // Stopping in the middle puts the rows at their rest, fully visible, and the layout is at
        // work again.
        Assert.Equal([(-50, 1), (-160, 1)], Look());
        Assert.True(list.Object.Require<VerticalLayout>().Enabled);
    }

    /// <summary>Height and alpha of the rows that show.</summary>
    private IEnumerable<(float, float)> Look() => rows
        .Where(static row => row.Object.IsActive)
        .Select(static row => (MathF.Round(row.AnchoredPosition.Y), MathF.Round(row.Object.Get<CanvasGroup>()?.Alpha ?? 1, 2)));
}
