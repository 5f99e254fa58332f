using QL.Sound;

namespace Game.Tests.Audio;

/// <summary>Writes down what is asked for, and plays nothing.</summary>
internal sealed class PlayedSounds : ISoundPlayer
{
    public List<(SoundPresetId Preset, float Volume, float Pitch)> Played { get; } = [];

    public void Play(SoundPresetId preset, float volume, float pitch) => Played.Add((preset, volume, pitch));

    public ISoundLoopHandle? StartLoop(SoundPresetId preset) => null;

    public void PrepareLoop(SoundPresetId preset)
    {
    }

    public bool IsBusPlaying(SoundBus bus) => false;

    public void StopBus(SoundBus bus)
    {
    }

    public void StopAll()
    {
    }
}
