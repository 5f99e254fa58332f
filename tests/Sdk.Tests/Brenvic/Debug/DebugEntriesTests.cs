using BrenvicV3;
using Engine;

namespace Sdk.Tests.Brenvic.Debug;

public sealed class DebugEntriesTests : StartedServices
{
    [Fact]
    public void A_method_of_a_known_name_is_refused_and_told()
    {
        var (pressed, log) = ("", new List<string>());
        BeDeveloper();
        Start();
        Log.Written += Read;

        BrenvicAPI.AddDebugMethod("Add Day", () => pressed += "first");
        BrenvicAPI.AddDebugMethod("Add Day", () => pressed += "second", "Time");
        Press("Add Day");

        Log.Written -= Read;
        Assert.Equal("first", pressed);
        Assert.Contains("[Brenvic] Method with Add Day already added debugger panel.", log);

        void Read(LogEntry entry) => log.Add(entry.Message);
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

        core.FilterEvents(new EventFilter());

        Assert.Equal("KorvaneOpen", core.Lines[0].Event.Name);
    }

    private static void Press(string name) => BrenvicAPI.Debug!.Methods.Single(method => method.Name == name).Run();

    private void BeDeveloper() =>
        File.WriteAllText(Path.Combine(Folder, "installation.json"), """{"brenvic_devModeEnabledLocalOverride": 1}""");
}
