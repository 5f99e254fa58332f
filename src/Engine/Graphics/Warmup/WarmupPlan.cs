namespace Engine.Graphics;

/// <summary>How <see cref="RenderScene.Recording"/> is used. Shaders of loaded materials get ready in any case.</summary>
public sealed record WarmupPlan
{
    public bool UsesRecording { get; init; } = true;

    /// <summary>A frame gets no more ready than this, nor more than it has time for.</summary>
    public int StatesPerFrame { get; init; } = int.MaxValue;

    /// <summary>After each so many frames the log tells how far it is; 0 for never.</summary>
    public int FramesPerReport { get; init; }
}
