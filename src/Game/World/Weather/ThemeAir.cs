using Engine.Effects;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>What is in the air around the camera. It thickens and thins out slowly as the whirlix comes and goes.</summary>
public sealed class ThemeAir : Component, IFrameUpdate
{
    private const float FadeSeconds = 1.5f;

    private readonly Dictionary<ThemeFx, ParticleVeil> veils = [];

    /// <summary>Where the whirlix was last seen to enter.</summary>
    public ThemeFxTagTrigger? Current { get; set; }

    /// <summary>The one of this world, made when first asked for.</summary>
    public static ThemeAir Of(GameWorld world) =>
        world.Find<ThemeAir>() ?? world.AddModule(new SceneObject("Theme Air", world.Scenes.Persistent).Add<ThemeAir>());

    public float StrengthOf(ThemeFx fx) => veils[fx].Strength;

    public void FrameUpdate()
    {
        if (Current.OrNull() is not { Object.IsActive: true } here || CurrentWhirlix.Instance.Controller is not { } whirlix || !here.Contains(whirlix.Transform.Position))
            Current = null;

        foreach (var (fx, veil) in veils)
            veil.Strength = Numbers.MoveTowards(veil.Strength, Current?.Fx == fx ? 1 : 0, World.Clock.Delta / FadeSeconds);
    }

    protected override void OnCreated()
    {
        veils[ThemeFx.Petals] = Object.Add(WeatherLooks.Petals());
        veils[ThemeFx.Sand] = Object.Add(WeatherLooks.Sand());
        foreach (var veil in veils.Values)
            veil.Strength = 0;
    }
}
