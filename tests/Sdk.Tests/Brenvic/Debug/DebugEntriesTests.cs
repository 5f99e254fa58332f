/*
 * Checks the debug panel: which methods and values it offers, to whom, and what its event window
 * shows. Most tests start the services and press a method by its name, as a developer would with a
 * button. Who counts as a developer is settled before or with the start, by BeDeveloper, by
 * isDevMode or by a file in the folder.
 */
using System.Numerics;
using BrenvicV3;
using Engine.Input;
using Engine.Platform;
using Engine.UI;

namespace Sdk.Tests.Brenvic.Debug;

public sealed class DebugEntriesTests : StartedServices
{
    [Fact]
    public void A_method_of_a_known_name_is_refused_and_told()
    {
        var pressed = "";
        BeDeveloper();
        Start();

        BrenvicAPI.AddDebugMethod("Add Day", () => pressed += "first");
        // Refused for its name alone: the other title "Time" does not make it a different method.
        BrenvicAPI.AddDebugMethod("Add Day", () => pressed += "second", "Time");
        Press("Add Day");

        Assert.Equal("first", pressed);
        Assert.Contains(Logged, static entry => entry.Message == "[Brenvic]: Method with Add Day already added debugger panel.");
    }

    [Fact]
    public void Players_have_no_window_of_events()
    {
        Start();

        Assert.DoesNotContain(BrenvicAPI.Debug!.Methods, static method => method.Name == "Show BV Event Tracker");
    }

    [Fact]
    public void Developers_see_the_events_of_a_session_from_the_first_on()
    {
        BeDeveloper();
        Start();
        var core = World.FindFirst<BrenvicEventDebugger>()!.Core;

        // An empty filter lets everything through, so the first line is the first event of the
        // session, tracked before anybody looked.
        core.FilterEvents(new EventFilter());

        Assert.Equal("KorvaneOpen", core.Lines[0].Event.Name);
    }

    [Fact]
    public void A_click_opens_an_event_also_while_others_pour_in()
    {
        var input = new PlayerInput();
        World.AddModule(new Screen());
        World.AddModule(input);
        World.AddModule(new DebugWindows(World));
        Start(isDevMode: true);
        Press("Show BV Event Tracker");
        // Fills the window with 60 events, one in each frame, so that the lines are already moving
        // when the click comes.
        PourIn(60);

        input.Send(InputEvent.Press(new Vector2(200, 960 - 400)));
        // The button stays down for six frames while six more events come in. The click must still
        // open a line, although the lines have moved between press and release.
        PourIn(6);
        input.Send(InputEvent.Release());
        PourIn(2);

        Assert.Contains(World.FindFirst<BrenvicEventDebugger>()!.Core.Lines, static line => line.Event.IsOpen);

        void PourIn(int count)
        {
            for (var i = 0; i < count; i++)
            {
                BrenvicAPI.TrackCustomEvent("uiClick", new Dictionary<string, string>());
                World.Frame(1 / 60.0);
            }
        }
    }

    /// <summary>
    /// The sandbox is stored as 0 and keeps the override that makes a developer; production is
    /// stored as 1 and removes it. Both end the game.
    /// </summary>
    [Theory]
    [InlineData("EnableSandboxEnvironment", 0, true)]
    [InlineData("EnableProductionEnvironment", 1, false)]
    public void Whoever_enters_the_sandbox_stays_a_developer_there(string button, int production, bool isKept)
    {
        Start(isDevMode: true);

        Press(button);

        var memory = Installation!.Memory;
        Assert.Equal((production, isKept), (memory.GetInt("BrenvicEnvironment"), memory.Has("brenvic_devModeEnabledLocalOverride")));
        Assert.True(World.Get<Application>().IsQuitting);
    }

    [Fact]
    public void Developers_see_the_remote_values_of_their_own_file_too()
    {
        // Written before the start; no override is set here, so the file alone has to bring the
        // value into the panel.
        File.WriteAllText(Path.Combine(Folder, "own.json"), """{"levelAb": "LEVEL_B"}""");

        Start();

        Assert.Equal("LEVEL_B", BrenvicAPI.Debug!.Infos.Single(static info => info is { Name: "levelAb", Title: "Remote Configurations" }).Value());
    }

    /// <summary>
    /// Single throws if the name is missing or there twice, so pressing also proves that a refused
    /// method is not listed.
    /// </summary>
    private static void Press(string name) => BrenvicAPI.Debug!.Methods.Single(method => method.Name == name).Run();

    /// <summary>
    /// Has to come before Start, which reads the installation from this file. It replaces the whole
    /// file, so nothing else may be kept there yet.
    /// </summary>
    private void BeDeveloper() =>
        File.WriteAllText(Path.Combine(Folder, "installation.json"), """{"brenvic_devModeEnabledLocalOverride": 1}""");
}
