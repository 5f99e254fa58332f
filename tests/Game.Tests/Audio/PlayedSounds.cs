/*
 * Keeps lists of the sounds a test's subject asks for, so that the test can compare them.
 * StartLoop adds its preset to Loops, and the handle it returns takes it out again.
 */
using QL.Sound;

namespace Game.Tests.Audio;

/// <summary>Writes down what is asked for, and plays nothing.</summary>
internal sealed class PlayedSounds : ISoundPlayer
{
    public List<(SoundPresetId Preset, float Volume, float Pitch)> Played { get; } = [];

    /// <summary>Those that have been started and not stopped.</summary>
    public List<SoundPresetId> Loops { get; } = [];

    public List<SoundPresetId> Prepared { get; } = [];

    public void Play(SoundPresetId preset, float volume, float pitch) => Played.Add((preset, volume, pitch));

    public ISoundLoopHandle? StartLoop(SoundPresetId preset)
    {
        Loops.Add(preset);
        return new Loop(this, preset);
    }

    public void Prepare(SoundPresetId preset) => Prepared.Add(preset);

    /// <summary>
    /// The bus makes no difference: any running loop counts for all of them, and StopBus ends them
    /// all.
    /// </summary>
    public bool IsBusPlaying(SoundBus bus) => Loops.Count > 0;

    public void StopBus(SoundBus bus) => Loops.Clear();

    public void StopOneShots(SoundPresetId? preset)
    {
    }

    /// <summary>
    /// Takes the number of the type as that of the preset, without a catalogue.
    /// </summary>
    public SoundPresetId? FindPreset(SoundType type) => (SoundPresetId)type;

    private sealed class Loop(PlayedSounds all, SoundPresetId preset) : ISoundLoopHandle
    {
        public bool IsPlaying => all.Loops.Contains(preset);

        public void Stop() => all.Loops.Remove(preset);
    }
}
