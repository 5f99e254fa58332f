namespace QL.Sound;

/// <summary>The scale that all sounds of the game are tuned to. What is played higher on its steps fits whatever else is heard.</summary>
public static class SoundScale
{
    private const int HalfTones = 12;

    /// <summary>Above the first of each octave.</summary>
    private static readonly int[] Steps = [0, 2, 4, 7, 9];

    /// <summary>The pitch to play a sound with, so many steps above its own.</summary>
    public static float PitchAt(int step) => MathF.Pow(2, (step / Steps.Length) + ((float)Steps[step % Steps.Length] / HalfTones));
}
