namespace Engine.Audio;

public enum ClipState { Unloaded, Loading, Loaded, Failed }

/// <summary>A sound file. Its samples are decoded on a worker thread, once, and then shared by all sources.</summary>
public sealed class AudioClip
{
    /// <summary>Whoever wants to hear a sound asks in every frame, and a damaged file stays damaged.</summary>
    private static readonly TimeSpan TimeBetweenTries = TimeSpan.FromSeconds(5);

    private readonly Func<Stream> open;
    private readonly Lock gate = new();
    private volatile ClipState state;
    private long failedAt;
    private bool isReported;

    /// <param name="open">Opens the Ogg Vorbis data; called on a worker thread.</param>
    public AudioClip(string name, Func<Stream> open)
    {
        Name = name;
        FileName = name;
        this.open = open;
    }

    public string Name { get; }

    /// <summary>What the log calls it.</summary>
    public string FileName { get; init; }

    /// <summary>Says when a file that can't be read may be tried again.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    public ClipState State => state;

    /// <summary>Null until the clip is loaded.</summary>
    internal ClipSamples? Samples { get; private set; }

    /// <summary>
    /// Begins to decode; does nothing while that runs, after it succeeded, and for some seconds after it failed. Watch
    /// <see cref="State"/>.
    /// </summary>
    public void Load()
    {
        if (Claim())
            Task.Run(Decode);
    }

    /// <summary>Decodes many in one task, which leaves the other cores to the game. Who needs one at once calls <see cref="Load"/>.</summary>
    public static Task LoadInTurn(IReadOnlyList<AudioClip> clips) => Task.Run(() =>
    {
        foreach (var clip in clips)
        {
            if (clip.Claim())
                clip.Decode();
        }
    });

    /// <summary>Whether the caller is the one to decode it.</summary>
    private bool Claim()
    {
        lock (gate)
        {
            if (state is ClipState.Loading or ClipState.Loaded || (state == ClipState.Failed && Time.GetElapsedTime(failedAt) < TimeBetweenTries))
                return false;

            state = ClipState.Loading;
            return true;
        }
    }

    private void Decode()
    {
        try
        {
            using var stream = open();
            Samples = ClipDecoder.Decode(stream, out var isComplete);
            if (!isComplete)
                Report("has been cut off; what is left of it will be heard.");

            state = ClipState.Loaded;
        }
        catch (Exception exception)
        {
            Report($"can't be played, the game goes on without it: {exception.Message}");
            failedAt = Time.GetTimestamp();
            state = ClipState.Failed;
        }
    }

    private void Report(string fault)
    {
        if (!isReported)
            Log.Warning($"The sound '{FileName}' {fault}");

        isReported = true;
    }
}
