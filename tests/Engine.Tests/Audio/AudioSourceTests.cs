/*
 * Checks playback by its samples: a test plays a source, Record steps world and mixer in frames of
 * 0.02 s, and Heard.In reduces the bytes written to length, pitch, loudness and edge samples.
 * xUnit creates the class anew for each test case, so world, recording and source are never shared
 * between cases. Tests of loading drive AudioClip directly and wait for its state, since a load
 * need not be done when Load returns.
 */
using Engine.Audio;

namespace Engine.Tests.Audio;

/// <summary>Plays a real file through the mixer and listens to the recording.</summary>
public sealed class AudioSourceTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly MemoryStream file = new();
    private readonly AudioMixer mixer;
    private readonly FrameSound sound;
    private readonly AudioSource source;

    public AudioSourceTests()
    {
        mixer = world.AddModule(new AudioMixer());
        sound = new FrameSound(mixer, world.Clock, file);
        source = new SceneObject("source", world.Scenes.Create("Test")).Add<AudioSource>();
        source.Clip = LoadTone();
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(1, 0.25, 440)]
    [InlineData(2, 0.125, 880)]
    public void Pitch_changes_tone_and_length(float pitch, double seconds, double hertz)
    {
        source.Pitch = pitch;
        source.Play();

        // Half a second outlasts the tone at either pitch, so the source must have stopped by
        // itself. Pitch 2 halves 0.25 s to 0.125 s and doubles 440 Hz to 880 Hz.
        var heard = Record(0.5);

        Assert.False(source.IsPlaying);
        Assert.Equal(seconds, heard.Seconds, 0.01);
        Assert.Equal(hertz, heard.Hertz, 12.0);
    }

    [Fact]
    public void A_loop_goes_on_until_its_source_is_switched_off()
    {
        source.IsLooping = true;
        source.Play();
        // One second is four times the clip's 0.25 s, so sound up to the end proves that it was
        // repeated.
        Assert.Equal(1, Record(1).Seconds, 0.01);

        source.Enabled = false;

        Assert.False(source.IsPlaying);
        Assert.True(Record(1).Seconds < 0.05, "The stop may glide, but not ring on.");
    }

    [Fact]
    public void A_stopped_game_sounds_on_and_half_the_volume_is_half_as_loud()
    {
        world.Clock.TimeScale = 0;
        source.Play();
        // Recording 0.3 s lets the 0.25 s tone run out, so nothing of it mixes into the quieter
        // one.
        var full = Record(0.3).Loudest;

        source.Volume = 0.5f;
        source.Play();

        Assert.Equal(full / 2, Record(0.3).Loudest, 0.01);
    }

    [Fact]
    public void A_sound_that_gives_way_to_the_next_does_not_click()
    {
        source.Play();
        // At 440 Hz, 0.06 s hold 26.4 waves, so the recording ends well away from a zero crossing.
        var before = Record(0.06);
        Assert.True(MathF.Abs(before.End) > before.Loudest / 4, "It must be cut off in the middle of a wave.");

        source.Play();

        // The new recording starts right where the last one ended, so a jump between these two
        // samples would be the click.
        Assert.Equal(before.End, Record(0.02).Begin, before.Loudest / 8);
    }

    [Fact]
    public void Many_sounds_at_once_are_not_cut_off()
    {
        for (var i = 0; i < 10; i++)
        {
            var other = source.Object.Add<AudioSource>();
            other.Clip = source.Clip;
            other.Play();
        }

        // Samples cut off at full scale would read about 1 and miss the upper bound; the lower one
        // rules out that the mix is merely turned down.
        Assert.InRange(Record(0.3).Loudest, 0.9, 0.995);
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        // Has no file to write to, as a growing recording would itself allocate.
        var silent = new FrameSound(mixer, world.Clock);
        void PlayOften()
        {
            for (var i = 0; i < 100; i++)
            {
                source.Play();
                silent.EndFrame();
            }
        }

        // The first round takes the one-time costs, such as compiling the methods, out of the
        // measurement.
        PlayOften();
        Assert.Equal(0, Garbage.Of(PlayOften));
    }

    [Fact]
    public void A_broken_file_is_told_once_and_tried_again_only_after_a_while()
    {
        using var log = new LogLines("'broken'");
        var (attempts, time) = (0, new ManualTime());
        // The first two openings give a broken stream and the third the tone, so the count shows
        // which loads really tried again.
        var clip = new AudioClip("broken", () => ++attempts < 3 ? new MemoryStream([1, 2, 3]) : OpenTone()) { Time = time };
        for (var i = 0; i < 100; i++)
        {
            clip.Load();
            WaitFor(clip, ClipState.Failed);
        }

        Assert.Equal(1, attempts);

        time.Seconds = 6;
        clip.Load();
        WaitFor(clip, ClipState.Failed);
        Assert.Equal(2, attempts);
        Assert.Single(log.All);

        time.Seconds = 12;
        clip.Load();
        WaitFor(clip, ClipState.Loaded);
    }

    [Fact]
    public async Task Clips_that_load_in_turn_are_decoded_once_each_and_a_broken_one_stops_nobody()
    {
        var decoded = new List<string>();
        // Writes its name down at each opening, so the list shows order and repeats.
        AudioClip Clip(string name, Func<Stream> open) => new(name, () =>
        {
            decoded.Add(name);
            return open();
        });
        var known = LoadTone();

        // The broken clip stands before the good one, so "tone" is missing if a failure ends the
        // turn.
        await AudioClip.LoadInTurn([known, Clip("broken", () => new MemoryStream([1, 2, 3])), Clip("tone", OpenTone), known]);

        Assert.Equal(["broken", "tone"], decoded);
    }

    [Fact]
    public void What_is_left_of_a_cut_file_is_heard_and_told()
    {
        using var log = new LogLines("'cut'");
        using var whole = new MemoryStream();
        OpenTone().CopyTo(whole);
        var clip = new AudioClip("cut", () => new MemoryStream(whole.ToArray()[..^100]));

        clip.Load();
        WaitFor(clip, ClipState.Loaded);

        Assert.Contains("cut off", Assert.Single(log.All));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    public void A_loop_without_a_sound_is_silence(double fromSeconds)
    {
        // Belongs to this very tone.ogg: cut there, the clip still loads but holds no sound.
        // Another file needs another number.
        const int headers = 3384;
        using var whole = new MemoryStream();
        OpenTone().CopyTo(whole);
        source.Clip = new AudioClip("empty", () => new MemoryStream(whole.ToArray()[..headers]));
        source.Clip.Load();
        WaitFor(source.Clip, ClipState.Loaded);
        source.IsLooping = true;

        // With 0.1 the start lies beyond the end of the empty clip.
        source.Play(fromSeconds);

        Assert.Equal(0, Record(0.1).Loudest);
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// Each call opens a fresh stream, which a clip that is opened again relies on. The result is
    /// null if no resource has precisely this name.
    /// </summary>
    private static Stream OpenTone() => typeof(AudioSourceTests).Assembly.GetManifestResourceStream("tone.ogg")!;

    private static AudioClip LoadTone()
    {
        var clip = new AudioClip("tone", OpenTone);
        Assert.Equal(ClipState.Unloaded, clip.State);
        clip.Load();
        WaitFor(clip, ClipState.Loaded);
        return clip;
    }

    /// <summary>
    /// Polls until the state is reached. The 60 s only limit a failing test, whose message names
    /// the state the clip was left in.
    /// </summary>
    private static void WaitFor(AudioClip clip, ClipState state) =>
        Assert.True(SpinWait.SpinUntil(() => clip.State == state, TimeSpan.FromSeconds(60)), $"'{clip.Name}' is {clip.State}.");

    private Heard Record(double seconds)
    {
        // Drops the previous recording but keeps the first 44 bytes, so each call returns only
        // what sounded during its own frames.
        file.SetLength(44);
        file.Position = 44;
        // Rounding keeps an inexact product from adding a frame: 0.3 s are 15 frames.
        for (var i = 0; i < Math.Round(seconds * 50); i++)
        {
            world.Frame(0.02);
            sound.EndFrame();
        }

        return Heard.In(file.ToArray().AsSpan(44));
    }

    private sealed class ManualTime : TimeProvider
    {
        public int Seconds { get; set; }

        /// <summary>
        /// One tick per second, so Seconds serves directly as the timestamp.
        /// </summary>
        public override long TimestampFrequency => 1;

        public override long GetTimestamp() => Seconds;
    }

    private readonly record struct Heard(double Seconds, double Hertz, float Loudest, float Begin, float End)
    {
        /// <summary>
        /// Quieter samples count as silence, so a Loudest of 0 means that none reached this level.
        /// </summary>
        private const float Silence = 0.003f;

        public static Heard In(ReadOnlySpan<byte> pcm)
        {
            var (last, crossings, loudest, sign) = (0, 0, 0f, 0);
            // Each step is 4 bytes, of which ValueAt reads the first 16-bit sample.
            for (var i = 0; i < pcm.Length / 4; i++)
            {
                var value = ValueAt(pcm, i);
                if (MathF.Abs(value) < Silence)
                    continue;

                // Two sign changes make one wave: 440 Hz over 0.25 s give about 220 changes,
                // halved to 110 and divided by 0.25.
                crossings += sign != 0 && Math.Sign(value) != sign ? 1 : 0;
                (last, sign, loudest) = (i, Math.Sign(value), Math.Max(loudest, MathF.Abs(value)));
            }

            // Counts to the last audible sample, so silence at the end adds nothing. In full
            // silence this is 0 and Hertz becomes NaN, without an exception.
            var seconds = last / 48000.0;
            return new Heard(seconds, crossings / 2.0 / seconds, loudest, ValueAt(pcm, 0), ValueAt(pcm, (pcm.Length / 4) - 1));
        }

        /// <summary>
        /// Scales to between -1 and just below 1.
        /// </summary>
        private static float ValueAt(ReadOnlySpan<byte> pcm, int place) => BitConverter.ToInt16(pcm[(place * 4)..]) / 32768f;
    }
}
