/*
 * Connects the static events of `SoundManager` to this player, translating each `SoundType` into a
 * preset through the catalogue. Subscribing and unsubscribing must stay paired, since a static
 * event would otherwise keep calling this object and hold it in memory.
 */
using Managers;

namespace QL.Sound;

/// <content>Does what older code asks <see cref="SoundManager"/> for.</content>
public sealed partial class SoundServiceBootstrap
{
    public SoundPresetId? FindPreset(SoundType type) => Catalog.TryGetLegacyPreset(type, out var preset) ? preset : null;

    private void HearOlderCode()
    {
        SoundManager.PlayRequested += TellUnknown;
        SoundManager.PreloadRequested += Preload;
        SoundManager.StopRequested += Stop;
    }

    private void IgnoreOlderCode()
    {
        SoundManager.PlayRequested -= TellUnknown;
        SoundManager.PreloadRequested -= Preload;
        SoundManager.StopRequested -= Stop;
    }

    /// <summary>
    /// `SoundManager.Play` also comes here when sound is merely off, so only a missing mapping is
    /// reported.
    /// </summary>
    private void TellUnknown(SoundType type)
    {
        if (FindPreset(type) is null)
            GameLog.Warning($"[SoundService] No catalog mapping for legacy SoundType.{type}");
    }

    private void Preload(SoundType type)
    {
        if (FindPreset(type) is { } preset)
            Prepare(preset);
    }

    private void Stop(SoundType type)
    {
        if (FindPreset(type) is { } preset)
            StopOneShots(preset);
    }
}
