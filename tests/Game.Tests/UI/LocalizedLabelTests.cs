/*
 * Runs the game's host on a test folder and checks that a localized label rewrites its text at
 * once, with no frame in between, when a value, the language or the term changes.
 */
using Engine.Localization;
using Engine.Platform;
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class LocalizedLabelTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void A_label_follows_its_term_its_values_and_the_language()
    {
        using var host = new GameHost(new WhirlixGame(), new HostOptions { DataFolder = data });
        host.Install();
        var texts = host.World.Get<Texts>();
        var place = new SceneObject("Level", host.World.Scenes.Create("Test"));
        var label = place.Add<Label>();
        var localized = place.Add(new LocalizedLabel { Term = "Generic/Level" });

        localized.SetValue("Level", "3");
        Assert.Equal("Level 3", label.Text);

        texts.Choose("fr");
        Assert.Equal("Niveau 3", label.Text);

        // The value 3 is still set here, but the text of this term does not show it.
        localized.Term = "Generic/Upgrade";
        Assert.Equal("Améliorer", label.Text);
    }
}
