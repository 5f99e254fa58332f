namespace Engine.Audio;

public enum ClipState { Unloaded, Loading, Loaded, Failed }

/// <summary>A sound file. Its samples are decoded on a worker thread, once, and then shared by all sources.</summary>
public sealed class AudioClip
{
    private readonly Func<Stream> open;
    private volatile ClipState state;

    /// <param name="open">Opens the Ogg Vorbis data; called on a worker thread.</param>
    public AudioClip(string name, Func<Stream> open)
    {
        Name = name;
        this.open = open;
    }

    public string Name { get; }

    public ClipState State => state;

    /// <summary>In the mixer's format; null until the clip is loaded.</summary>
    internal float[]? Samples { get; private set; }

    /// <summary>Begins to decode; does nothing while that runs or after it succeeded. Watch <see cref="State"/>.</summary>
    public void Load()
    {
        if (Claim())
            Task.Run(Decode);
    }

    /// <summary>Decodes many in one task, which leaves the other cores to the game. Whoever needs one at once still calls <see cref="Load"/>.</summary>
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
        lock (open)
        {
            if (state is ClipState.Loading or ClipState.Loaded)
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
            Samples = ClipDecoder.Decode(stream);
            state = ClipState.Loaded;
        }
        catch (Exception exception)
        {
            Log.Error($"Sound '{Name}' can't be decoded.", exception);
            state = ClipState.Failed;
        }
    }
}
