/*
 * Ties the switches and buttons of the settings to the stored parameters, in both directions. A
 * tap changes a parameter and saves at once; a change of a parameter or of the language comes back
 * through Show, which sets the controls again. Since Show moves the same switches that report
 * taps, the handlers compare with the stored value first and stop when nothing differs. The
 * outside sources are listened to only while the screen is enabled.
 */
using Engine.Localization;
using Engine.Platform;
using Engine.UI;
using Game.UI;
using Localization;
using QuarletSDK.ParameterSystem;
using RemoteConfig;

namespace UI.Screens;

/// <summary>What the player chooses in the settings holds at once and is saved at once.</summary>
public sealed class SettingsScreenController : Component
{
    private const float FullVolume = 100;

    [Inject("SoundFX")]
    public GenericParameter<float> SoundVolume { get; set; } = null!;

    [Inject("Music")]
    public GenericParameter<float> MusicVolume { get; set; } = null!;

    [Inject("Vibration")]
    public GenericParameter<bool> Vibrates { get; set; } = null!;

    [Inject("uiButtonType")]
    public GenericParameter<string> ClickedButton { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    [Inject]
    public IRemoteConfig RemoteValues { get; set; } = null!;

    [Inject]
    public IExperiments Experiments { get; set; } = null!;

    public required Toggle Sound { get; init; }

    public required Toggle Music { get; init; }

    public required Toggle Vibration { get; init; }

    public required Button SpeedUnitButton { get; init; }

    public required Button LanguageButton { get; init; }

    public required Label LanguageName { get; init; }

    public required LanguagePopup Languages { get; init; }

    public required Label Version { get; init; }

    /// <summary>
    /// Hooked up once, as these controls are handed in with the controller and stay the same. What
    /// changes outside the screen is added and removed in OnEnabled and OnDisabled instead.
    /// </summary>
    protected override void OnCreated()
    {
        Sound.Changed += isOn => Switch(SoundVolume, isOn);
        Music.Changed += isOn => Switch(MusicVolume, isOn);
        Vibration.Changed += SwitchVibration;
        SpeedUnitButton.Clicked += SwitchSpeedUnit;
        LanguageButton.Clicked += Languages.Open;
    }

    protected override void OnEnabled()
    {
        SoundVolume.Changed += Show;
        MusicVolume.Changed += Show;
        Vibrates.Changed += Show;
        World.Get<Texts>().LanguageChanged += Show;
        RemoteValues.AddFetchedListener(ShowVersion);
        // Both run on each enabling, to catch up with what changed while nothing was listened to.
        Show();
        ShowVersion();
    }

    protected override void OnDisabled()
    {
        SoundVolume.Changed -= Show;
        MusicVolume.Changed -= Show;
        Vibrates.Changed -= Show;
        World.Get<Texts>().LanguageChanged -= Show;
        RemoteValues.RemoveFetchedListener(ShowVersion);
    }

    /// <summary>
    /// Stores only full volume or none. A volume of 40 already counts as on, so a switch moving to
    /// on leaves it at 40; switched off and on again by the player it becomes 100.
    /// </summary>
    private static void Switch(GenericParameter<float> volume, bool isOn)
    {
        // The switch also moves when the volume was changed elsewhere.
        if (volume.Value > 0 == isOn)
            return;

        volume.Value = isOn ? FullVolume : 0;
        SaveStore.SaveParameters();
    }

    private void SwitchVibration(bool isOn)
    {
        // When Show has moved the switch, the value already matches, so no click is counted and
        // nothing is saved.
        if (Vibrates.Value == isOn)
            return;

        ClickedButton.Count(isOn ? "settingsVibrationOnButton" : "settingsVibrationOffButton");
        Vibrates.Value = isOn;
        SaveStore.SaveParameters();
    }

    private void SwitchSpeedUnit()
    {
        // Turned over before the count, so the counted name is that of the unit just chosen. The
        // button's text is left to SpeedUnitIndicator.
        SpeedUnit.InMiles = !SpeedUnit.InMiles;
        ClickedButton.Count(SpeedUnit.InMiles ? "settingsSpeedUnitMphButton" : "settingsSpeedUnitKmhButton");
        SaveStore.SaveParameters();
    }

    /// <summary>
    /// Sets everything again, whichever source has changed. Any volume above zero shows as on.
    /// </summary>
    private void Show()
    {
        Sound.IsOn = SoundVolume.Value > 0;
        Music.IsOn = MusicVolume.Value > 0;
        Vibration.IsOn = Vibrates.Value;
        LanguageName.Text = LocalizationHelpers.ToEnum(World.Get<Texts>().Language).NativeName();
    }

    /// <summary>Whoever helps a player also sees which variants of the game they have.</summary>
    private void ShowVersion() => Version.Text = World.Get<Application>().Version + (Experiments.TryGetSemantic(out var variants) ? variants : "");
}
