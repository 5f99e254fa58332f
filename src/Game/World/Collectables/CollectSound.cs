using Engine.Haptics;
using QL.Haptic;
using QL.Sound;

namespace Environment.Collectables;

/// <summary>What is heard and felt of each find. In a quick row it climbs.</summary>
internal sealed class CollectSound
{
    private const double RowSeconds = 1;

    /// <summary>Faster than this it would only be noise.</summary>
    private const double ShortestSeconds = 0.06;

    private const float Step = 1.06f;

    /// <summary>An octave.</summary>
    private const int Steps = 12;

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

        SoundService.Play(SoundPresetId.Collect, isDiamond ? 1 : 0.85f, MathF.Pow(Step, place));
        last = time;
        place = Math.Min(place + 1, Steps);
    }
}
