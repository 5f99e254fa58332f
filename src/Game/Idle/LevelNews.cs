/*
 * Shows one of two messages at the start of a level, or none. Show works it out anew from level,
 * best distance and sales when enabled and whenever one of the three events it listens to is
 * raised.
 */
using Engine.UI;
using Game.Economy;
using Game.Levels;
using Game.UI;
using QuarletSDK.ParameterSystem;

namespace Game.Idle;

/// <summary>Tells who begins a level that there are parts to win, and who has bought everything that coins can't be taken along.</summary>
public sealed class LevelNews : Component
{
    [Inject]
    public IIdleVisualLevelCounter Level { get; set; } = null!;

    [Inject("MaxDistanceReached")]
    public GenericParameter<int> BestDistance { get; set; } = null!;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required LocalizedLabel Text { get; init; }

    public required Image Plate { get; init; }

    protected override void OnEnabled()
    {
        Sales.Changed += Show;
        BestDistance.Changed += Show;
        GameEvents.IdleSceneReady += Show;
        Show();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Show;
        BestDistance.Changed -= Show;
        GameEvents.IdleSceneReady -= Show;
    }

    private void Show()
    {
        // The first level never counts as new. Level 2 with best distance 0 shows NewStart, and
        // with 120 nothing, unless all is sold out, which wins either way.
        var isNew = Level.Current > 1 && BestDistance.Value == 0;
        Text.Term = Sales.IsSoldOut ? "Idle/SoldOut" : "Idle/NewStart";
        Object.Require<Label>().Enabled = Plate.Enabled = isNew || Sales.IsSoldOut;
    }
}
