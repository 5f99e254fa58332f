using Engine.Localization;
using Engine.UI;
using QuarletSDK.ParameterSystem;

namespace UI.Screens;

/// <summary>Names the unit in which the player reads speeds, and turns speeds into it.</summary>
public sealed class SpeedUnitIndicator : Component
{
    private const float MilesPerKilometre = 0.621371f;

    private Texts texts = null!;

    [Inject("Mph")]
    public GenericParameter<bool> InMiles { get; set; } = null!;

    public float FromKmh(float speed) => InMiles.Value ? speed * MilesPerKilometre : speed;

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
