using Engine.Haptics;
using QL.Haptic;
using QL.Sound;

namespace Environment.Collectables;

/// <summary>What is heard and felt of each find. In a quick row it climbs, and then goes up and down, softly.</summary>
internal sealed class CollectSound
{
    private const double RowSeconds = 1;

    /// <summary>Faster than this it would only be noise.</summary>
    private const double ShortestSeconds = 0.06;

    private const float Step = 1.06f;

    /// <summary>An octave.</summary>
    private const int Steps = 12;

    /// <summary>How far down a long row comes again and again. One tone for half a minute would wear out.</summary>
    private const int Turn = 5;

    private const float FirstVolume = 0.85f;

    /// <summary>Of a long row, below which one still hears the ground.</summary>
    private const float LastVolume = 0.45f;

    private double last = double.NegativeInfinity;
    private int place;

    public void Play(bool isDiamond, double time)
    {
        if (time - last > RowSeconds)
            place = 0;

        if (isDiamond)
            HapticService.PlayPreset(HapticPresetId.CollectMedium);
        else if (time - last < ShortestSeconds)
            return;
        else
            HapticService.PlayType(HapticKind.Light);

        var volume = isDiamond ? 1 : Numbers.Lerp(FirstVolume, LastVolume, Numbers.Clamp01((float)place / Steps));
        SoundService.Play(SoundPresetId.Collect, volume, MathF.Pow(Step, StepAt(place)));
        last = time;
        place++;
    }

    private static int StepAt(int place) => place <= Steps ? place : Steps - Turn + Math.Abs(((place - Steps) % (2 * Turn)) - Turn);
}
