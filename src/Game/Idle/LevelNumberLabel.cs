using Game.Levels;
using Game.UI;

namespace Game.Idle;

/// <summary>Keeps the number of the level in a text, and the name of the round in another, if it has one.</summary>
public sealed class LevelNumberLabel : Component
{
    [Inject]
    public IIdleVisualLevelCounter Level { get; set; } = null!;

    [Inject]
    public LevelRounds? Rounds { get; set; }

    public required IdleHud Hud { get; init; }

    public required LocalizedLabel Text { get; init; }

    public required LocalizedLabel Round { get; init; }

    protected override void OnEnabled()
    {
        GameEvents.IdleSceneReady += Show;
        Show();
    }

    protected override void OnDisabled() => GameEvents.IdleSceneReady -= Show;

    private void Show()
    {
        Text.SetValue("Level", Level.Current.ToString(CultureInfo.CurrentCulture));
        Round.Term = Rounds?.Current?.Name ?? "";
        Hud.HasRound = Round.Term != "";
    }
}
