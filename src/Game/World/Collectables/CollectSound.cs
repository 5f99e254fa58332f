using QL.Haptic;
using QL.Sound;

namespace Environment.Collectables;

/// <summary>What is heard and felt of each find. A quick row climbs; a long one goes on as a soft melody.</summary>
internal sealed class CollectSound
{
    private const double RowSeconds = 1;

    /// <summary>Faster than this it would only be noise.</summary>
    private const double ShortestSeconds = 0.06;

    /// <summary>How far a row climbs.</summary>
    private const int Climb = 8;

    /// <summary>Of a melody, before it moves on to the next start.</summary>
    private const int StepsFromStart = 4;

    private const float FirstVolume = 0.85f;

    /// <summary>Of a long row, below which one still hears the ground.</summary>
    private const float LastVolume = 0.45f;

    /// <summary>Steps of the scale that a long row goes up and down, from one start after the other.</summary>
    private static readonly int[] Figure = [0, 2, 1, 3, 3, 1, 2, 0];

    private static readonly int[] Starts = [4, 3, 2, 3, 1, 2, 0];

    private double last = double.NegativeInfinity;
    private int place;

    public void Play(bool isDiamond, double time)
    {
        if (time - last > RowSeconds)
            place = 0;

        if (!isDiamond && time - last < ShortestSeconds)
            return;

        HapticService.PlayPreset(HapticPresetId.CollectMedium);
        var volume = isDiamond ? 1 : Numbers.Lerp(FirstVolume, LastVolume, Numbers.Clamp01((float)place / Climb));
        SoundService.Play(SoundPresetId.Collect, volume, SoundScale.PitchAt(StepAt(place)));
        last = time;
        place++;
    }

    private static int StepAt(int place)
    {
        var after = place - Climb;
        return after < 0 ? place : Starts[after / StepsFromStart % Starts.Length] + Figure[after % Figure.Length];
    }
}
