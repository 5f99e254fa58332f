using MirelleAPI.Scripts.Builders;

namespace Builders;

/// <summary>Owns the builder of the mode that is played: tears the old one down, makes the next and starts its build.</summary>
public sealed class BuilderManager : Component
{
    private const string Container = "Generic-Builder";

    private CancellationTokenSource? buildCancellation;

    /// <summary>The mode's template in the container of builders.</summary>
    public required IReadOnlyDictionary<GameMode, string> Entries { get; init; }

    public SceneObject? ActiveBuilder { get => field.OrNull(); private set; }

    public GameMode CurrentMode { get; private set; }

    public async Task SwitchModeAsync(GameMode target, CancellationToken cancellation)
    {
        await UnloadActiveAsync(cancellation);
        ActiveBuilder = ProjectBuilder.GetGameAsset(Container, Entries[target], Transform);
        var builder = ActiveBuilder.Require<IGameModeBuilder>();
        buildCancellation = new CancellationTokenSource();
        await builder.PrepareAsync(buildCancellation.Token);
        builder.Build();
        CurrentMode = target;
    }

    public async Task UnloadActiveAsync(CancellationToken cancellation)
    {
        if (ActiveBuilder is not { } active)
            return;

        await active.Require<IGameModeBuilder>().TearDownAsync(cancellation);
        buildCancellation?.Cancel();
        active.Destroy();
    }
}
