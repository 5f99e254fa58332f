namespace QL.Sound;

/// <summary>For those who want one loop to play as long as something lasts, and ask for it again and again.</summary>
public static class SoundLoopSlots
{
    /// <summary>Starts the loop unless it plays. One that was replaced starts anew; what doesn't repeat is heard once.</summary>
    public static void EnsureLoop(SoundPresetId preset, ref ISoundLoopHandle? held)
    {
        if (held is not { IsPlaying: true })
            held = SoundService.StartLoop(preset);
    }

    public static void ReleaseLoop(ref ISoundLoopHandle? held)
    {
        held?.Stop();
        held = null;
    }
}
