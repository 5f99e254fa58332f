/*
 * Feeds the mix to the default playback device through an SDL audio stream. TryOpen makes the
 * object and TryStart opens the stream with Feed as its callback, which SDL then calls whenever it
 * wants more data. Feed finds its object through the handle that went along as the user pointer.
 * That handle must outlive the stream, so Dispose destroys the stream before it frees the handle.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Audio;

/// <summary>The system's default loudspeaker. It pulls the mix on a thread of its own, so slow frames don't stutter.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private const int ChunkPairs = 1024;

    private readonly AudioMixer mixer;
    private readonly float[] chunk = new float[ChunkPairs * AudioMixer.Channels];
    private readonly GCHandle self;
    private SDL_AudioStream* stream;

    private SoundDevice(AudioMixer mixer)
    {
        this.mixer = mixer;
        // A normal handle also keeps the object from being collected until Dispose.
        self = GCHandle.Alloc(this);
    }

    /// <summary>Null, with a line in the log, where nothing can play.</summary>
    public static SoundDevice? TryOpen(AudioMixer mixer)
    {
        var device = new SoundDevice(mixer);
        if (device.TryStart())
            return device;

        // The error text is read before Dispose, whose SDL call could replace it.
        Log.Info($"No sound device, playing silently: {SDL_GetError()}");
        device.Dispose();
        return null;
    }

    /// <summary>Holds the sound while the program is hidden.</summary>
    public void Hold(bool hold)
    {
        if (hold)
            SDL_PauseAudioStreamDevice(stream);
        else
            SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        // Waits for a callback that is running.
        SDL_DestroyAudioStream(stream);
        stream = null;
        if (self.IsAllocated)
            self.Free();
    }

    private bool TryStart()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return false;

        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = AudioMixer.Channels, freq = AudioMixer.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        // SDL opens such a stream paused, so without this it would stay silent.
        return stream is not null && SDL_ResumeAudioStreamDevice(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        var device = (SoundDevice)GCHandle.FromIntPtr(user).Target!;
        const int pairBytes = AudioMixer.Channels * sizeof(float);
        // Rounds up to whole pairs of 8 bytes, since half a pair would swap left and right. 8196
        // wanted bytes make 1025 pairs: one chunk of 1024, then one of 1.
        for (var pairs = (wantedBytes + pairBytes - 1) / pairBytes; pairs > 0; pairs -= ChunkPairs)
        {
            var length = Math.Min(pairs, ChunkPairs) * AudioMixer.Channels;
            device.mixer.Mix(device.chunk.AsSpan(0, length));
            // SDL copies the samples, so the next round may overwrite the chunk.
            fixed (float* samples = device.chunk)
                SDL_PutAudioStreamData(stream, (nint)samples, length * sizeof(float));
        }
    }
}
