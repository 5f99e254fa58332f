using Engine.Content;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>What comes to a level on stretches of its course, while the whirlix is there.</summary>
public sealed class ThemeAir : Component, IFrameUpdate
{
    private readonly Dictionary<ThemeFx, ThemeWeather> weathers = [];
    private AmbientFxGate gate = null!;

    /// <summary>Where the whirlix was last seen to enter.</summary>
    public ThemeFxTagTrigger? Current { get; set; }

    /// <summary>The one of this world, made when first asked for.</summary>
    public static ThemeAir Of(GameWorld world) =>
        world.Find<ThemeAir>() ?? world.AddModule(new SceneObject("Theme Air", world.Scenes.Persistent).Add<ThemeAir>());

    /// <summary>How much of it there is now, 0 to 1.</summary>
    public float StrengthOf(ThemeFx fx) => weathers[fx].Strength;

    public void FrameUpdate()
    {
        if (Current.OrNull() is not { Object.IsActive: true } here
            || CurrentWhirlix.Instance.Controller is not { } whirlix
            || !here.Contains(whirlix.Transform.Position))
            Current = null;

        foreach (var (fx, weather) in weathers)
            weather.Follow(Current?.Fx == fx ? Current : null, gate.IsAllowed, World.Clock.Delta);
    }

    protected override void OnCreated()
    {
        gate = new AmbientFxGate(World);
        MakeWeathers();
    }

    protected override void OnEnabled()
    {
        World.Get<SettingsStore>().Changed += MakeWeathers;
        CurrentWhirlix.Instance.RunReset += ClearUp;
    }

    protected override void OnDisabled()
    {
        World.Get<SettingsStore>().Changed -= MakeWeathers;
        CurrentWhirlix.Instance.RunReset -= ClearUp;
    }

    /// <summary>The whirlix is back at its launcher at once, and so is the weather there.</summary>
    private void ClearUp()
    {
        Current = null;
        foreach (var weather in weathers.Values)
            weather.Follow(here: null, gate.IsAllowed, delta: float.MaxValue);
    }

    /// <summary>They outlast levels, so they must follow their files by themselves. It rains on as before.</summary>
    private void MakeWeathers()
    {
        foreach (var fx in Enum.GetValues<ThemeFx>())
        {
            var old = weathers.GetValueOrDefault(fx);
            old?.Owner.Destroy();
            weathers[fx] = new ThemeWeather(
                new SceneObject($"{fx}", Transform), World.Get<SettingsStore>().Get<AirLook>($"Air/Theme{fx}"), old?.Strength ?? 0);
        }
    }
}
