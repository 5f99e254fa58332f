using Engine.UI;
using Game.Tests.UI;
using UI.CarUpgradeQuest;

namespace Game.Tests.Upgrades;

public sealed class UpgradeLampsTests : IDisposable
{
    private readonly UiWorld ui = new();

    public void Dispose() => ui.Dispose();

    [Fact]
    public void The_fifth_lamp_is_seen_before_the_row_begins_anew()
    {
        var row = SpinnerCarUpgradeProgress.Add(ui.Canvas, 0, 0);

        row.SetProgress(5, resetAfterFill: true, animateLatestColumn: true);
        Assert.Equal([1, 1, 1, 1, 0.05f], Lit(row));
        ui.Run(0.4);
        Assert.Equal([1, 1, 1, 1, 1], Lit(row));
        ui.Run(0.35);
        Assert.Empty(Lit(row));

        // The next one may come while the last still fades.
        row.SetProgress(5, resetAfterFill: true, animateLatestColumn: true);
        ui.Run(0.65);
        row.SetProgress(1, animateLatestColumn: true);
        ui.Run(1);
        Assert.Equal([1], Lit(row));
    }

    private static IEnumerable<float> Lit(SpinnerCarUpgradeProgress row) =>
        row.Object.GetAllInChildren<Image>(includeInactive: false).Where(image => image.Object.Name == "Light").Select(image => image.Alpha);
}
