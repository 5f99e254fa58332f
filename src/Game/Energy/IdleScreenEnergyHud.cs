/*
 * Turns changes of the energy count into motion, sound and vibration around the pill. Show gets
 * the new status together with the count before it, while refusals and returns arrive as events of
 * the manager, heard between enabling and disabling.
 */
using Engine.UI;
using QL.Haptic;
using QL.Sound;

namespace SpinnerEnergySystem;

/// <summary>Keeps the pill of a screen at what the player has.</summary>
public sealed class IdleScreenEnergyHud : EnergyDisplay
{
    public required EnergyPill Pill { get; init; }

    protected override UiRect Target => Pill.Pill.Icon.Rect;

    protected override void Show(EnergyStatus energy, int countBefore)
    {
        if (energy.Count != countBefore)
            Pill.Pop();

        // From 5 to 4 pops and sounds; from 4 to 5 just pops here.
        if (energy.Count < countBefore)
            SoundService.Play(SoundPresetId.EnergyUse);

        Pill.Show(energy);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Energy.LaunchRefused += Refuse;
        Energy.EnergyReturned += Welcome;
    }

    protected override void OnDisabled()
    {
        Energy.LaunchRefused -= Refuse;
        Energy.EnergyReturned -= Welcome;
    }

    /// <summary>
    /// The manager raises this for energy that time gave back, not for bought energy.
    /// </summary>
    private static void Welcome()
    {
        HapticService.PlayPreset(HapticPresetId.EnergyBackLight);
        SoundService.Play(SoundPresetId.EnergyBack);
    }

    private void Refuse()
    {
        HapticService.PlayPreset(HapticPresetId.EnergyRefusedMedium);
        SoundService.Play(SoundPresetId.EnergyRefused);
        Pill.Refuse();
    }
}
