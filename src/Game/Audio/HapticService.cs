using Engine.Platform;

namespace QL.Haptic;

/// <summary>Where everybody asks for vibration, by preset. Devices that cannot vibrate install no handler.</summary>
public static class HapticService
{
    static HapticService() => StaticState.OnReset(static () => (Enabled, PlayPresetHandler) = (true, null));

    public static bool Enabled { get; set; } = true;

    /// <summary>Plays a preset and tells whether it could.</summary>
    public static Func<HapticPresetId, bool>? PlayPresetHandler { get; set; }

    public static bool PlayPreset(HapticPresetId preset) => Enabled && PlayPresetHandler?.Invoke(preset) == true;
}
