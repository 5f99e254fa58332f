using Game.Levels;
using Game.UI;

namespace Game.Idle;

/// <summary>Keeps the number of the level in a text.</summary>
public sealed class LevelNumberLabel : Component
{
    [Inject]
    public IIdleVisualLevelCounter Level { get; set; } = null!;

    public required LocalizedLabel Text { get; init; }

    protected override void OnEnabled()
    {
        GameEvents.IdleSceneReady += Show;
        Show();
    }

    protected override void OnDisabled() => GameEvents.IdleSceneReady -= Show;

    private void Show() => Text.SetValue("Level", Level.Current.ToString(CultureInfo.CurrentCulture));
}
