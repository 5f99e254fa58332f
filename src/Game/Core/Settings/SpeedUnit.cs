using Engine.Localization;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Core;

/// <summary>How the player reads speeds: in the unit that the settings name, and scaled as <see cref="GameSetttingsSO"/> says.</summary>
public sealed class SpeedUnit([Inject("Mph")] GenericParameter<bool> inMiles, GameSetttingsSO settings, Texts texts)
{
    private const float MilesPerKilometre = 0.621371f;

    public event Action Changed
    {
        add => inMiles.Changed += value;
        remove => inMiles.Changed -= value;
    }

    public bool InMiles
    {
        get => inMiles.Value;
        set => inMiles.Value = value;
    }

    /// <summary>In the player's language.</summary>
    public string Name => texts.Get(InMiles ? "Generic/Mph" : "Generic/Kmh");

    /// <summary>What players read for a real speed.</summary>
    public float FromKmh(float speed) => settings.ToDisplaySpeed(InMiles ? speed * MilesPerKilometre : speed);

    /// <summary>The same with its unit.</summary>
    public string Format(float kmh) => $"{FromKmh(kmh):0} {Name}";
}
