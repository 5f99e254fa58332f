using System.Text;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;

namespace UI.Screens.Rewards;

/// <summary>An amount of a reward on its label, which counts up.</summary>
/// <param name="format">Tells what stands around the number, such as "+{0}"; null for the number alone.</param>
/// <param name="place">Keeps icon and number still while it counts, where they stand in the middle together.</param>
public sealed class CountedAmount(Label label, Func<CompositeFormat>? format = null, IconNumber? place = null)
{
    /// <summary>Of a product that should be whole.</summary>
    private const double Rounding = 1e-6;

    private static readonly StringBuilder Builder = new(32);

    /// <summary>What it shows now.</summary>
    public double Value { get; private set; }

    /// <param name="before">The sum of the rows above. Players read whole numbers, and these have to add up.</param>
    public void Show(double value, double before = 0)
    {
        Value = value;
        label.SetText(Write(Math.Floor(before + value + Rounding) - Math.Floor(before + Rounding)));
    }

    /// <summary>To be called before it counts.</summary>
    public void MakeRoomFor(double value) => place?.MakeRoomFor(Write(value).ToString());

    /// <summary>Something has happened to it.</summary>
    public void Punch() => place?.Transform.Punch(1.15f, 0.08f, 0.18f);

    /// <summary>All is counted: it can be seen, heard and felt.</summary>
    public void Finish()
    {
        if (place is null || Value <= 0)
            return;

        Punch();
        HapticService.PlayPreset(HapticPresetId.RewardCountedMedium);
        SoundService.Play(SoundPresetId.RewardCounted);
    }

    private StringBuilder Write(double value)
    {
        Builder.Clear();
        if (format is null)
            NumberFormatter.Append(Builder, value);
        else
            NumberFormatter.Append(Builder, value, format());

        return Builder;
    }
}
