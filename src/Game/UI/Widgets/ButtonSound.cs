using Engine.UI;
using QL.Sound;

namespace Game.UI;

/// <summary>Plays the click of a control that is no <see cref="QLButton"/>, such as a switch.</summary>
public sealed class ButtonSound(SoundPresetId sound) : Component, IPointerClick
{
    public void PointerClick(in PointerEvent pointer)
    {
        if (Object.Get<Control>() is not { IsUsable: false })
            SoundService.Play(sound);
    }
}
