namespace Game.Debug.Overlays;

/// <summary>How many frames there are in a second, and what one takes: the mean of those since the text was last renewed.</summary>
public sealed class FrameRate
{
    private int frames;

    /// <summary>Since then.</summary>
    public float Seconds { get; private set; }

    public string Text { get; private set; } = "FPS: 0";

    public void Count(float delta)
    {
        frames++;
        Seconds += delta;
    }

    public void Renew()
    {
        if (Seconds > 0)
            Text = $"FPS: {frames / Seconds:0} ({Seconds * 1000 / frames:0.0} ms)";

        (frames, Seconds) = (0, 0);
    }
}
