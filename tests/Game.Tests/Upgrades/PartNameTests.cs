using System.Numerics;
using Engine.Content;
using Engine.UI;
using Game.Tests.UI;
using Kestrun.Whirlix.UpgradePresentation;

namespace Game.Tests.Upgrades;

/// <summary>The name of a new part over the scene of its upgrade.</summary>
public sealed class PartNameTests : IDisposable
{
    private readonly UiWorld ui = new();
    private readonly Label label;
    private readonly UpgradePartNameOverlayPresenter name;
    private readonly Vector3 rest;

    public PartNameTests()
    {
        label = ui.Canvas.NewChild<Label>("Name");
        label.Rect.Around(540, 400, 900, 100);
        rest = label.Transform.LocalPosition;
        name = label.Object.Add<UpgradePartNameOverlayPresenter>();
    }

    private (float Alpha, float Scale, float Height) Look =>
        (MathF.Round(label.Alpha, 2), MathF.Round(label.Transform.LocalScale.X, 2), MathF.Round(label.Transform.LocalPosition.Y - rest.Y));

    public void Dispose() => ui.Dispose();

    [Fact]
    public void A_name_rises_and_swells_stands_and_leaves_upwards()
    {
        ui.World.Run(() => name.FadeInAsync("Sun Blade").Forget("Test"));
        ui.Run(0.01);
        Assert.InRange(Look.Height, -30, -28);
        ui.Run(0.18);
        Assert.InRange(Look.Scale, 1.07, 1.09);
        ui.Run(0.2);
        Assert.Equal(("Sun Blade", (1, 1, 0)), (label.Text, Look));

        ui.World.Run(() => name.FadeOutAsync().Forget("Test"));
        ui.Run(0.07);
        Assert.True(Look is { Scale: > 1, Height: > 0, Alpha: < 1 });
        ui.Run(0.2);
        Assert.Equal((0, 1, 0), Look);
    }

    [Fact]
    public void A_name_that_has_no_way_to_rise_stays_in_its_place()
    {
        using var folder = new TestFolder();
        folder.Write("settings/WhirlixSettings/UpgradePresentationCatalog.json", """{ "popRiseOffset": -30 }""");
        ui.World.AddModule(new SettingsStore(new ContentIndex(folder)));

        ui.World.Run(() => name.FadeInAsync("Sun Blade").Forget("Test"));
        ui.Run(0.01);
        Assert.Equal(0, Look.Height);

        ui.Run(0.4);
        ui.World.Run(() => name.FadeOutAsync().Forget("Test"));
        ui.Run(0.1);
        Assert.Equal(0, Look.Height);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_interrupted_name_is_gone_and_the_next_stands_in_its_place(bool isCancelled)
    {
        using var stop = new CancellationTokenSource();
        Task? fade = null;
        ui.World.Run(() => fade = name.FadeInAsync("Sun Blade", stop.Token));
        ui.Run(0.1);

        if (isCancelled)
        {
            stop.Cancel();
            ui.World.Run(name.ResetToHidden);
        }
        else
        {
            ui.Canvas.Object.IsActiveSelf = false;
            ui.Run(0.1);
            ui.Canvas.Object.IsActiveSelf = true;
        }

        ui.Run(0.5);
        Assert.Equal((isCancelled, 0f), (fade!.IsCanceled, Look.Alpha));

        ui.World.Run(() => name.FadeInAsync(" ").Forget("Test"));
        ui.Run(0.5);
        Assert.Equal(0, Look.Alpha);
        ui.World.Run(() => name.FadeInAsync("Blue Hull").Forget("Test"));
        ui.Run(0.5);
        Assert.Equal((1, 1, 0), Look);
    }
}
