using Engine.Input;

namespace Engine.Platform.Unattended;

/// <summary>Sends the events of an input file when their time has come, the same way as real ones.</summary>
internal sealed class InputReplay(GameHost host)
{
    private int next;

    public void BeginFrame()
    {
        var events = host.Options.Input;
        // The system only finds a new controller after this frame, and nobody would hear what that does before.
        for (var hasNewController = false; !hasNewController && next < events.Count && host.IsDue(events[next].Seconds); next++)
        {
            hasNewController = events[next].Event is { Kind: InputKind.Controller };
            if (events[next].Event is { } input)
                Send(input);
            else
                host.Application.Quit();
        }
    }

    private void Send(InputEvent input)
    {
        if (input.IsOfController && host.PlayController is { } play)
            play(input);
        else if (input.Kind is InputKind.Wheel or InputKind.Stick)
            host.Input.Send(input);
        else
            host.Input.Send(input with { Position = input.Position * host.Screen.Size });
    }
}
