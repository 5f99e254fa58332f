/*
 * Checks where rectangles end up after their parent, the window or a layout has changed. xUnit
 * makes a new instance for each test, so each has its own Stage, whose world Dispose takes down
 * afterwards. A test builds rectangles below the stage's root canvas, changes something and reads
 * sizes, anchored positions or world centers. Layout groups are given a frame or an explicit
 * rebuild before their results are read, while rectangles that merely follow their anchors are
 * read at once.
 */
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_rectangle_stretches_with_its_parent_and_keeps_its_margins()
    {
        var panel = stage.AddImage("Panel", new Vector2(540, 960), new Vector2(400, 300)).Rect;
        var inner = stage.New<UiRect>("Inner", panel.Transform);
        (inner.AnchorMin, inner.AnchorMax, inner.SizeDelta) = (Vector2.Zero, Vector2.One, new Vector2(-40, -60));
        inner.AnchoredPosition = new Vector2(10, 0);

        panel.Size = new Vector2(800, 500);

        // Anchors in opposite corners make the size that of the parent plus SizeDelta: 800 - 40 by
        // 500 - 60.
        Assert.Equal(new Vector2(760, 440), inner.Size);
        Assert.Equal(new Vector2(10, 0), inner.AnchoredPosition);
        Assert.Equal(new Vector2(550, 960), inner.WorldCenter);
    }

    [Fact]
    public void What_stands_at_a_side_keeps_to_the_edge_of_a_wide_window()
    {
        var gear = WindowSide.Right(stage.Root.Rect).NewChild("Gear").At(980, 0, 100, 100);
        var coins = WindowSide.Left(stage.Root.Rect).NewChild("Coins").At(0, 0, 100, 100);
        var (right, left) = (gear.WorldCenter, coins.WorldCenter);

        // The height sets the scale here, 1920 / 1920 = 1, so the canvas is 840 units wider than
        // its usual 1080 and each side moves out by 420.
        stage.Screen.Resize(1920, 1920, new Rect(0, 0, 1920, 1920));
        stage.Frame();
        Assert.Equal((right.X + 420, left.X - 420), (gear.WorldCenter.X, coins.WorldCenter.X));

        // Now the width sets the scale, and the room to spare lies above and below, so nothing at
        // the sides moves.
        stage.Screen.Resize(1080, 2400, new Rect(0, 0, 1080, 2400));
        stage.Frame();
        Assert.Equal((right, left), (gear.WorldCenter, coins.WorldCenter));
    }

    [Fact]
    public void A_new_parent_keeps_the_place_on_the_screen_or_the_place_below_the_parent()
    {
        var from = stage.AddImage("From", new Vector2(200, 200), new Vector2(100)).Rect;
        var to = stage.AddImage("To", new Vector2(800, 1000), new Vector2(600, 400)).Rect;
        var coin = stage.New<UiRect>("Coin", from.Transform);
        (coin.AnchorMin, coin.AnchorMax, coin.AnchoredPosition) = (Vector2.Zero, Vector2.Zero, new Vector2(20, 30));
        var place = coin.WorldCenter;

        coin.Transform.SetParent(to.Transform);
        Assert.Equal(place, coin.WorldCenter);

        // Going back gives the coin its anchored position of (20, 30) again, which the next call
        // then carries over unchanged.
        coin.Transform.SetParent(from.Transform);
        coin.Transform.SetParent(to.Transform, keepWorldPose: false);
        Assert.Equal(new Vector2(20, 30), coin.AnchoredPosition);
        // The lower left corner of To is (800 - 300, 1000 - 200), and anchors at zero count (20,
        // 30) from there.
        Assert.Equal(new Vector2(520, 830), coin.WorldCenter);
    }

    [Fact]
    public void A_list_grows_with_its_rows_and_gives_final_places_in_the_same_frame()
    {
        var list = stage.New<VerticalLayout>("List", stage.Root.Transform);
        var fitter = list.Object.Add<SizeFitter>();
        var rect = list.Rect;
        (list.Spacing, list.Padding, fitter.FitsHeight) = (10, new Padding(5), true);
        rect.Pivot = new Vector2(0.5f, 1);
        var rows = AddRows(list.Transform, 3, new Vector2(200, 50));
        rows[1].Object.IsActiveSelf = false;

        rect.RebuildLayout();

        // The inactive row takes neither height nor spacing: 2 x 50 for the rows, 10 between them
        // and 2 x 5 of padding.
        Assert.Equal(120, rect.Size.Y);
        Assert.Equal(60, rows[0].WorldCenter.Y - rows[2].WorldCenter.Y);

        // Rows that are moved freely stay where they are put, and go back when the layout is on again.
        var rest = rows[2].AnchoredPosition;
        (list.Enabled, fitter.Enabled) = (false, false);
        rows[2].AnchoredPosition = rest + new Vector2(0, -80);
        stage.Frame();
        Assert.Equal(rest + new Vector2(0, -80), rows[2].AnchoredPosition);
        Assert.Equal(120, rect.Size.Y);

        list.Enabled = true;
        stage.Frame();
        Assert.Equal(rest, rows[2].AnchoredPosition);
    }

    [Fact]
    public void Room_left_over_goes_to_flexible_members_by_weight()
    {
        var row = stage.New<HorizontalLayout>("Row", stage.Root.Transform);
        (row.FitsWidth, row.FitsHeight, row.Spacing) = (true, true, 20);
        row.Rect.Size = new Vector2(720, 100);
        var members = AddRows(row.Transform, 3, new Vector2(10));
        float[] weights = [0, 1, 3];
        for (var i = 0; i < 3; i++)
        {
            var element = members[i].Object.Add<LayoutElement>();
            (element.Preferred, element.Flexible) = (new Vector2(80, 60), new Vector2(weights[i], 0));
        }

        stage.Ui.RebuildLayouts();

        // Three times 80 and two gaps of 20 leave 720 - 280 = 440, or 110 for each of the 4 parts
        // of weight: 80 + 0, 80 + 110 and 80 + 330.
        Assert.Equal([80f, 190f, 410f], members.Select(member => member.Size.X));
        // With a flexible height of 0 the members keep their preferred 60, though the row is 100
        // high.
        Assert.All(members, member => Assert.Equal(60, member.Size.Y));
        Assert.Equal(row.Rect.WorldCenter.X + 360 - 205, members[2].WorldCenter.X);
    }

    [Fact]
    public void Sibling_order_is_the_order_of_the_layout()
    {
        var row = stage.New<HorizontalLayout>("Row", stage.Root.Transform);
        var members = AddRows(row.Transform, 2, new Vector2(30));
        stage.Frame();
        var first = members[0].AnchoredPosition;

        // Both members have the same size, so the second must land exactly where the first one
        // stood.
        members[1].Transform.SiblingIndex = 0;
        stage.Frame();

        Assert.Equal(first, members[1].AnchoredPosition);
    }

    /// <summary>
    /// Each row is added behind the one before, so the order of the array is also the sibling
    /// order.
    /// </summary>
    private UiRect[] AddRows(Transform parent, int count, Vector2 size)
    {
        var rows = new UiRect[count];
        for (var i = 0; i < count; i++)
        {
            rows[i] = stage.New<UiRect>($"Row{i}", parent);
            rows[i].Size = size;
        }

        return rows;
    }
}
