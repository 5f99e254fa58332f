using Game.AssetLoading;
using Game.Flow;

namespace Builders;

/// <summary>A mode that only has its place so far: going there takes the old world away and brings none. Nothing leads there yet.</summary>
public abstract class EmptyModeBuilder : Component, IGameModeBuilder
{
    public Task PrepareAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);

    public void Build()
    {
    }

    public Task TearDownAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);
}

public sealed class RaceBuilder : EmptyModeBuilder;

public sealed class RaceMechanicsBuilder : EmptyModeBuilder;

public sealed class DungeonBuilder : EmptyModeBuilder;

public abstract class EmptyModeTemplate<T> : Template where T : EmptyModeBuilder, new()
{
    public override void Build(SceneObject root) => root.Add<T>();
}

[GameAsset("Generic-Builder", "RaceBuilder")]
public sealed class RaceBuilderTemplate : EmptyModeTemplate<RaceBuilder>;

[GameAsset("Generic-Builder", "RaceMechanicsBuilder")]
public sealed class RaceMechanicsBuilderTemplate : EmptyModeTemplate<RaceMechanicsBuilder>;

[GameAsset("Generic-Builder", "DungeonBuilder")]
public sealed class DungeonBuilderTemplate : EmptyModeTemplate<DungeonBuilder>;
