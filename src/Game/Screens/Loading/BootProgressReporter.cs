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

public interface IBootProgressSink
{
    /// <summary>0 to 1.</summary>
    float Progress { get; }

    bool IsComplete { get; }

    /// <summary>Progress of the whole boot. It never goes back, so a lower value does nothing.</summary>
    void Report(float progress);

    /// <summary>Progress within one stage, 0 to 1.</summary>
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

    public event Action<float>? ProgressChanged;

    public float Progress { get; private set; }

    public bool IsComplete { get; private set; }

    public static BootProgressReporter StartNew() => current = new BootProgressReporter();

    public static BootProgressReporter GetOrCreate() => current ??= new BootProgressReporter();

    public void Report(float progress)
    {
        progress = Numbers.Clamp01(progress);
        if (progress <= Progress)
            return;

        Progress = progress;
        ProgressChanged?.Invoke(progress);
    }

    public void ReportPhase(BootProgressPhase phase, float fraction)
    {
        var index = (int)phase;
        if (index >= 0 && index < Borders.Length - 1)
            Report(float.Lerp(Borders[index], Borders[index + 1], Numbers.Clamp01(fraction)));
    }

    public void Complete()
    {
        IsComplete = true;
        Report(1);
    }
}
