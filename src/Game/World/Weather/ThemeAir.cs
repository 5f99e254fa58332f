using Engine.Content;
using Engine.Effects;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>
/// What comes to the air of a level on a stretch of its course. It thickens and thins out slowly as the whirlix comes and goes.
/// </summary>
public sealed class ThemeAir : Component, IFrameUpdate
{
    private const float FadeSeconds = 1.5f;

    private readonly Dictionary<ThemeFx, ParticleVeil[]> veils = [];
    private AmbientFxGate gate = null!;

    /// <summary>Where the whirlix was last seen to enter.</summary>
    public ThemeFxTagTrigger? Current { get; set; }

    /// <summary>The one of this world, made when first asked for.</summary>
    public static ThemeAir Of(GameWorld world) =>
        world.Find<ThemeAir>() ?? world.AddModule(new SceneObject("Theme Air", world.Scenes.Persistent).Add<ThemeAir>());

    public void FrameUpdate()
    {
        if (Current.OrNull() is not { Object.IsActive: true } here || CurrentWhirlix.Instance.Controller is not { } whirlix || !here.Contains(whirlix.Transform.Position))
            Current = null;

        foreach (var (fx, layers) in veils)
        {
            foreach (var veil in layers)
            {
                veil.Strength = Numbers.MoveTowards(veil.Strength, Current?.Fx == fx ? 1 : 0, World.Clock.Delta / FadeSeconds);
                veil.Enabled = gate.IsAllowed;
            }
        }
    }

    protected override void OnCreated()
    {
        gate = new AmbientFxGate(World);
        foreach (var fx in Enum.GetValues<ThemeFx>())
        {
            veils[fx] = World.Get<SettingsStore>().Get<AirLook>($"Air/Theme{fx}").AddTo(Object);
            foreach (var veil in veils[fx])
                veil.Strength = 0;
        }
    }
}
