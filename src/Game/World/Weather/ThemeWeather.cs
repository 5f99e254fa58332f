using Engine.Content;
using Engine.Effects;
using Game.World;
using Game.World.Lighting;
using QL.Sound;

namespace Environment.Props;

/// <summary>What one theme brings to its stretch of the course: what is in the air, its light and its sound. It comes and goes slowly.</summary>
internal sealed class ThemeWeather
{
    private const float FadeSeconds = 1.5f;

    private readonly ParticleVeil[] veils;
    private readonly EnvironmentLighting? lighting;
    private readonly FadingLoop? sound;
    private EnvironmentLightingApplier? light;

    /// <param name="owner">Gets all that it is made of.</param>
    public ThemeWeather(SceneObject owner, AirLook look, float strength)
    {
        (Owner, Strength) = (owner, strength);
        veils = look.AddTo(owner);
        lighting = look.Lighting is { } name ? owner.World.Get<SettingsStore>().Get<EnvironmentLighting>(name) : null;
        sound = look.Sound is { } preset ? FadingLoop.Add(owner, preset) : null;
        Show(isAllowed: true);
    }

    public SceneObject Owner { get; }

    /// <summary>0 to 1.</summary>
    public float Strength { get; private set; }

    /// <param name="here">The stretch that the whirlix is on; null on any without this theme.</param>
    public void Follow(ThemeFxTagTrigger? here, bool isAllowed, float delta)
    {
        var isWanted = here is not null && isAllowed;
        if (isWanted && lighting is not null)
            light = light.OrNull() ?? here!.Object.GetInParents<LevelCourse>()?.Light;

        var before = Strength;
        Strength = Numbers.MoveTowards(Strength, isWanted ? 1 : 0, delta / FadeSeconds);
        sound?.Update(isWanted, SoundService.SoundEffectsVolume, FadeSeconds);
        if (lighting is not null && Strength != before)
            light.OrNull()?.Blend(lighting, Numbers.SmoothStep(Strength));

        Show(isAllowed);
    }

    private void Show(bool isAllowed)
    {
        foreach (var veil in veils)
            (veil.Strength, veil.Enabled) = (Strength, isAllowed);
    }
}
