using Game.UI;
using QuarletSDK.ParameterSystem;

namespace Game.Idle;

/// <summary>Shows the best distance of the level, once there is one. It rests during runs, when the parameter holds that of the run.</summary>
public sealed class BestDistanceLabel : Component
{
    [Inject("MaxDistanceReached")]
    public GenericParameter<int> Distance { get; set; } = null!;

    public required IdleHud Hud { get; init; }

    public required LocalizedLabel Text { get; init; }

    protected override void OnEnabled()
    {
        Distance.Changed += Show;
        Show();
    }

    protected override void OnDisabled() => Distance.Changed -= Show;

    private void Show()
    {
        Hud.HasBest = Distance.Value > 0;
        Text.SetValue("Distance", Distance.Value.ToString(CultureInfo.CurrentCulture));
    }
}
