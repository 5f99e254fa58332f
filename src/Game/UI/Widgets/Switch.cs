/*
 * Shows a Toggle as a coloured track with a knob. Add builds the parts and sets the toggle, then
 * OnCreated subscribes Show, which redraws both on each change; callers listen to the toggle
 * itself.
 */
using Engine.Content;
using Engine.UI;
using QL.Sound;

namespace Game.UI;

/// <summary>A knob that lies left for off and right for on.</summary>
public sealed class Switch : UiComponent
{
    private Image track = null!;
    private Image knob = null!;

    public Toggle Toggle { get; private set; } = null!;

    public static Switch Add(UiRect parent, string name, bool isOn)
    {
        var track = parent.AddImage(name, Track(isOn), isHitTarget: true);
        var knob = track.Rect.AddImage("Knob", Parts.Knob);
        track.Rect.AddTouch(x: 0, top: 12, bottom: 12);
        var toggle = track.Object.Add<Toggle>();
        toggle.Tints = parent.World.Settings<InterfaceMotionSettings>().Buttons;
        toggle.SetQuietly(isOn);
        track.Object.Add(new ButtonSound(SoundPresetId.SwitchSound));
        return track.Object.Add(new Switch { track = track, knob = knob, Toggle = toggle });
    }

    protected override void OnCreated()
    {
        Toggle.Changed += Show;
        // Add gives the knob no place, and the toggle was set before Show listened, so the first
        // drawing is asked for here.
        Show(Toggle.IsOn);
    }

    private static BoxSprite Track(bool isOn)
    {
        var tone = isOn ? Tone.Green : Tone.Grey;
        return new BoxSprite(tone.Bottom, tone.Top, radius: 38, rim: 6);
    }

    private void Show(bool isOn)
    {
        track.Sprite = Track(isOn);
        // The knob's radius is 32, so a middle 38 from the edge leaves 6, as wide as the track's
        // rim.
        knob.Rect.Hang(new Vector2(isOn ? 1 : 0, 0.5f), isOn ? -38 : 38, 0, 64, 64);
    }
}
