using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>Keeps something out of sight until the player has reached a level. It sits above what it hides.</summary>
public sealed class ShownFromLevel : Component
{
    [Inject("ReachedMaxLevelID")]
    public GenericParameter<int> Reached { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public required int Level { get; init; }

    public required SceneObject Shown { get; init; }

    protected override void OnEnabled()
    {
        Reached.Changed += Show;
        Show();
    }

    protected override void OnDisabled() => Reached.Changed -= Show;

    private void Show() => Shown.IsActiveSelf = Reached.Value >= Level || Settings.ShouldSkipTutorials;
}
