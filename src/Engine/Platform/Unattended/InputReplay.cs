using Engine.Input;

namespace Engine.Platform.Unattended;

/// <summary>Sends the events of an input file when their time has come, the same way as real ones.</summary>
internal sealed class InputReplay(GameHost host)
{
    private int next;

    public void BeginFrame()
    {
        var events = host.Options.Input;
        for (; next < events.Count && host.IsDue(events[next].Seconds); next++)
        {
            if (events[next].Event is { } input)
                host.Input.Send(input.Kind == InputKind.Wheel ? input : input with { Position = input.Position * host.Screen.Size });
            else
                host.Application.Quit();
        }
    }
}
