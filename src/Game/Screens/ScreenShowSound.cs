using QL.Sound;

namespace UI.Screens;

/// <summary>Plays a sound whenever its screen opens.</summary>
public sealed class ScreenShowSound(SoundPresetId sound) : Component, IScreenInitializable
{
    public void Initialize() => SoundService.Play(sound);
}
