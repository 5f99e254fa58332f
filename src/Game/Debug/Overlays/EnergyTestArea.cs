using Game.Services;
using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Lets time pass for the energy: while the player is away, or while they play and use it up.</summary>
public sealed class EnergyTestArea : DebugOverlay
{
    private static readonly (string Name, TimeSpan Time, bool IsOnline)[] Jumps =
    [
        ("Offline week", TimeSpan.FromDays(7), false), ("Offline day", TimeSpan.FromDays(1), false), ("Offline hour", TimeSpan.FromHours(1), false),
        ("Online minute", TimeSpan.FromMinutes(1), true), ("Online second", TimeSpan.FromSeconds(1), true),
    ];

    protected override string Title => "Energy test area";

    protected override void Draw()
    {
        foreach (var (name, time, isOnline) in Jumps)
        {
            if (!ImGui.Button(name))
                continue;

            if (isOnline)
                GameEvents.RaiseDebugEnergyTimeAdded(time.TotalSeconds);

            DebugTimeShift.ShiftTime(time);
        }
    }
}
