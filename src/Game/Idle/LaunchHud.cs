using Engine.Input;
using Engine.UI;
using Game.UI;
using QL.Sound;

namespace Game.Idle;

/// <summary>The interface over a launcher that is ready to be pulled.</summary>
public sealed class LaunchHud
{
    public LaunchHud(UiRect screen)
    {
        Root = screen.NewChild("Launch").Fill();
        Meter = PullMeter.Add(Root);
        LaunchHand.Add(Root);
        Back = IconButton.Add(WindowSide.Left(Root), "Back", Tone.Blue, "arrow-left", size: 144);
        Back.Rect.At(44, 1704, 144, 144);
        (Back.Button.Sound, Back.Button.Key) = (SoundPresetId.BackButton, Key.Escape);
        // No focus leads there.
        KeyCap.AddButton(Back.Rect, Key.PadEast, 60).Rect.Around(8, 132, 60, 60);
        Retry = AddRetry(WindowSide.Right(Root));
    }

    public UiRect Root { get; }

    public PullMeter Meter { get; }

    /// <summary>To the upgrades.</summary>
    public IconButton Back { get; }

    public IconButton Retry { get; }

    /// <summary>It stands at the same place over the launcher and over a run.</summary>
    internal static IconButton AddRetry(UiRect parent)
    {
        var retry = IconButton.Add(parent, "Retry", Tone.Blue, "replay", size: 100);
        retry.Rect.At(938, 168, 100, 100);
        retry.Button.Key = Key.R;
        KeyCap.AddLetter(retry.Rect, "R", Key.PadBack, 44).Rect.Around(4, 88, 44, 44);
        return retry;
    }
}
