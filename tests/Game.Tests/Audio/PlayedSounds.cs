using QL.Sound;

namespace Game.Tests.Audio;

/// <summary>Writes down what is asked for, and plays nothing.</summary>
internal sealed class PlayedSounds : ISoundPlayer
{
    public List<(SoundPresetId Preset, float Volume, float Pitch)> Played { get; } = [];

    /// <summary>Those that have been started and not stopped.</summary>
    public List<SoundPresetId> Loops { get; } = [];

    public void Play(SoundPresetId preset, float volume, float pitch) => Played.Add((preset, volume, pitch));

    public ISoundLoopHandle? StartLoop(SoundPresetId preset)
    {
        Loops.Add(preset);
        return new Loop(this, preset);
    }

    public void PrepareLoop(SoundPresetId preset)
    {
    }

    private sealed class Loop(PlayedSounds all, SoundPresetId preset) : ISoundLoopHandle
    {
        public bool IsPlaying => all.Loops.Contains(preset);

        public void Stop() => all.Loops.Remove(preset);
    }
}
