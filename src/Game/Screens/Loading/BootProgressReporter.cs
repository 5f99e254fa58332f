using Engine.Platform;

namespace UI.Screens;

/// <summary>The stages of a boot. Each fills its own stretch of the loading bar.</summary>
public enum BootProgressPhase
{
    Sdk = 0,
    AssetLoaderInit = 1,
    Preload = 2,
    MainScene = 3,
    IdleBuild = 4,
}

/// <summary>Where the stages of a boot tell how far they are, from 0 to 1. The whole never goes back, so a lower value does nothing.</summary>
public interface IBootProgressSink
{
    float Progress { get; }

    /// <param name="listener">Hears of every rise.</param>
    void AddProgressListener(Action<float> listener);

    void RemoveProgressListener(Action<float> listener);

    /// <param name="value">Of the whole boot.</param>
    void Report(float value);

    /// <param name="fraction">Of this stage alone.</param>
    void ReportPhase(BootProgressPhase phase, float fraction);

    /// <summary>The game stands; the loading bar may run out.</summary>
    void Complete();
}

/// <summary>What the loading bar follows. All stages of a boot report here, across the scenes that come and go.</summary>
public sealed class BootProgressReporter : IBootProgressSink
{
    /// <summary>Where each stage begins and the last one ends.</summary>
    private static readonly float[] Borders = [0, 0.15f, 0.25f, 0.8f, 0.9f, 1];

    private static BootProgressReporter? current;

    static BootProgressReporter() => StaticState.OnReset(static () => current = null);

    private event Action<float>? Progressed;

    public float Progress { get; private set; }

    public bool IsComplete { get; private set; }

    /// <summary>Nobody knows how long that takes, so the bar follows <see cref="Progress"/> alone meanwhile.</summary>
    public bool IsDownloading { get; set; }

    public static BootProgressReporter StartNew() => current = new BootProgressReporter();

    public static BootProgressReporter GetOrCreate() => current ??= new BootProgressReporter();

    public void AddProgressListener(Action<float> listener) => Progressed += listener;

    public void RemoveProgressListener(Action<float> listener) => Progressed -= listener;

    public void Report(float value)
    {
        value = Numbers.Clamp01(value);
        if (value > Progress)
        {
            Progress = value;
            Progressed.Raise(value);
        }
    }

    public void ReportPhase(BootProgressPhase phase, float fraction)
    {
        var index = (int)phase;
        if (index >= 0 && index < Borders.Length - 1)
            Report(float.Lerp(Borders[index], Borders[index + 1], Numbers.Clamp01(fraction)));
    }

    /// <summary>It comes before all stages and may take far longer, so it fills most of the bar. They fill the rest.</summary>
    /// <param name="fraction">0 to 1.</param>
    public void ReportDownload(float fraction) => Report(Borders[(int)BootProgressPhase.MainScene] * Numbers.Clamp01(fraction));

    public void Complete()
    {
        IsComplete = true;
        Report(1);
    }
}
