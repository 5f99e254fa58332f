using Engine.Content;
using QL.Sound;

namespace Scriptables;

/// <summary>What older code may ask about its sounds. How they are played stands in <see cref="SoundCatalogSO"/>.</summary>
[SettingsFile("Sound/SoundSettings", IsOptional = true)]
public sealed record SoundSettingsSO
{
    public IReadOnlyDictionary<SoundType, SoundSettings> SoundSettings { get; init; } = new Dictionary<SoundType, SoundSettings>();

    public SoundSettings Get(SoundType type) => SoundSettings[type];
}

public sealed record SoundSettings
{
    public string SoundKey { get; init; } = "";

    [From(0, to: 1)]
    public float Volume { get; init; } = 1;

    /// <summary>In seconds.</summary>
    [From(0)]
    public float Delay { get; init; }

    public bool Loop { get; init; }
}
