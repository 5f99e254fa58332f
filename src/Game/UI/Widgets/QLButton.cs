using Engine.UI;
using QL.Sound;

namespace Game.UI;

/// <summary>A button that is heard. All buttons of the game are of this kind.</summary>
public sealed class QLButton : Button
{
    /// <summary>Null is silent.</summary>
    public SoundPresetId? Sound { get; set; } = SoundPresetId.Button;

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked += PlaySound;
    }

    private void PlaySound()
    {
        if (Sound is { } sound)
            SoundService.Play(sound);
    }
}
