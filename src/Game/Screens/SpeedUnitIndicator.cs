using Engine.Localization;
using Engine.UI;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace UI.Screens;

/// <summary>Names the unit in which the player reads speeds, and turns speeds into it.</summary>
public sealed class SpeedUnitIndicator : Component
{
    private const float MilesPerKilometre = 0.621371f;

    private Texts texts = null!;

    [Inject("Mph")]
    public GenericParameter<bool> InMiles { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    /// <summary>What players read for a real speed.</summary>
    public float FromKmh(float speed) => Settings.ToDisplaySpeed(InMiles.Value ? speed * MilesPerKilometre : speed);

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        InMiles.Changed += Show;
        texts.LanguageChanged += Show;
        Show();
    }

    protected override void OnDisabled()
    {
        InMiles.Changed -= Show;
        texts.LanguageChanged -= Show;
    }

    private void Show() => Object.Require<Label>().Text = texts.Get(InMiles.Value ? "Generic/Mph" : "Generic/Kmh");
}
