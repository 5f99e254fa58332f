using Engine.Content;
using QL.Sound;

namespace Scriptables;

/// <summary>How a screen behaves.</summary>
/// <param name="Key">Its template among the interface assets.</param>
/// <param name="IsPopup">Stands over a full screen instead of taking its place.</param>
/// <param name="DestroyOnDisable">Is made anew for every time that it opens.</param>
/// <param name="OverridePopups">Closes all open popups when it opens.</param>
/// <param name="CoversScreen">For popups that fill the window: the screen below isn't seen meanwhile, only the world.</param>
public sealed record ScreenSettings(
    string Key, bool IsPopup = false, bool DestroyOnDisable = false, bool OverridePopups = false, bool CoversScreen = false)
{
    /// <summary>It doesn't grow as popups do when it opens.</summary>
    public bool SkipRootScaleOnShow { get; init; }

    /// <summary>How much of it is to be seen at once, from 0 to 1. The rest fades in.</summary>
    [From(0, to: 1)]
    public float StartAlpha { get; init; }

    /// <summary>Is heard whenever it opens.</summary>
    public SoundPresetId? SoundType { get; init; }
}

/// <summary>All screens that can be opened.</summary>
[SettingsFile("ScreenData")]
public sealed record ScreenDataSO
{
    public IReadOnlyDictionary<ScreenType, ScreenSettings> ScreenKeys { get; init; } = new Dictionary<ScreenType, ScreenSettings>();
}
