using BrenvicV3;

namespace Sdk.Tests.Brenvic.Debug;

public sealed class EventDebuggerTests
{
    private readonly EventDebuggerCore core = new();

    [Theory]
    [InlineData("", "", false, "ABGroup runStart uiClick runComp")]
    [InlineData("", "", true, "ABGroup")]
    [InlineData("RUN", "", false, "runStart runComp")]
    [InlineData("run", "", true, "")]
    [InlineData("", "LEVEL", false, "runStart runComp")]
    [InlineData("", "economy_b", false, "ABGroup")]
    [InlineData("comp", "level", false, "runComp")]
    public void Filters_work_together_and_whatever_the_capitals(string name, string parameter, bool embeddedOnly, string expected)
    {
        Track("ABGroup", ("economyAb", "ECONOMY_B"));
        Track("runStart", ("levelId", "2"));
        Track("uiClick");
        Track("runComp", ("levelId", "2"), ("coins", "40"));

        core.FilterEvents(new EventFilter(name, parameter, embeddedOnly));

        Assert.Equal(expected, Shown());
    }

    [Fact]
    public void An_open_event_shows_the_parameters_that_are_looked_for()
    {
        Track("runComp", ("levelId", "2"), ("coins", "40"));
        Track("uiClick");
        core.FilterEvents(new EventFilter());

        core.Toggle(core.Lines[0].Event);
        Assert.Equal("runComp levelId coins uiClick", Shown());

        core.FilterEvents(new EventFilter(Parameter: "coin"));
        Assert.Equal("runComp coins", Shown());

        core.Toggle(core.Lines[0].Event);
        Assert.Equal("runComp", Shown());
    }

    [Fact]
    public void No_event_is_lost_when_many_threads_report_at_once()
    {
        var senders = Task.Run(() => Parallel.For(0, 5000, i => Track($"event {i}")));
        while (!senders.IsCompleted)
            core.FilterEvents(new EventFilter());

        core.FilterEvents(new EventFilter());

        Assert.Equal(5000, core.Lines.Select(static line => line.Event.Name).Distinct().Count());
    }

    private string Shown() => string.Join(' ', core.Lines.Select(static line => line.Parameter ?? line.Event.Name));

    private void Track(string name, params (string Key, string Value)[] parameters) =>
        core.HandleEventTrack(name, parameters.ToDictionary(static each => each.Key, static each => each.Value));
}
