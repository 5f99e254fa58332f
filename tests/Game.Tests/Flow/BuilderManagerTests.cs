/*
 * Checks how a BuilderManager changes from one game mode to another, in a GameWorld that moves
 * only when a test steps it. The constructor registers content, settings and the templates of this
 * assembly, then gives the manager its table of modes. Each test goes through Switch, which starts
 * a change inside the world, steps frames until its task has ended, and leaves the outcome in
 * ActiveBuilder and CurrentMode.
 */
using Builders;
using Engine.Content;
using Game.AssetLoading;
using Game.Core;
using Game.Flow;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests.Flow;

public sealed class BuilderManagerTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly BuilderManager manager;

    public BuilderManagerTests()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        world.AddModule(new ContentStore(index).AddEngineTypes());
        world.AddModule(new SettingsStore(index));
        var main = world.Scenes.Create("Main");
        ProjectBuilder.Create(world, typeof(BuilderManagerTests).Assembly);
        // The names match the GameAsset templates below: Idle gets a builder that works, Race one
        // that throws while it prepares, and Dungeon a name that no template here bears.
        // RaceMechanics has no entry, which the last test relies on.
        manager = new SceneObject("Modes", main).Add(new BuilderManager
        {
            Entries = new Dictionary<GameMode, string>
            {
                [GameMode.Idle] = "TestMode",
                [GameMode.Race] = "UnreadyTestMode",
                [GameMode.Dungeon] = "MissingTestMode",
            },
        });
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_mode_is_built_once_unless_it_is_forced()
    {
        Switch(GameMode.Idle);
        var first = manager.ActiveBuilder;
        Switch(GameMode.Idle);
        Assert.Same(first, manager.ActiveBuilder);

        Switch(GameMode.Idle, forceRebuild: true);
        // TearDownAsync of TestBuilder throws, so this also shows that a failed clean-up doesn't
        // keep the old builder alive.
        Assert.False(first.Exists());
        Assert.True(manager.ActiveBuilder!.Require<TestBuilder>().HasBegun);
    }

    [Theory]
    [InlineData(GameMode.Race)]
    [InlineData(GameMode.Dungeon)]
    public void After_a_failed_switch_the_way_back_is_open(GameMode broken)
    {
        Switch(GameMode.Idle);
        // Switch rethrows what its task threw, so the manager has to end a failed change without a
        // faulted task.
        Switch(broken);
        Assert.Null(manager.ActiveBuilder);

        Switch(GameMode.Idle);
        Assert.NotNull(manager.ActiveBuilder);
    }

    [Fact]
    public void A_mode_without_a_builder_leaves_the_one_that_is_played()
    {
        Switch(GameMode.Idle);
        Switch(GameMode.RaceMechanics);
        Assert.Equal(GameMode.Idle, manager.CurrentMode);
        Assert.NotNull(manager.ActiveBuilder);
    }

    private void Switch(GameMode mode, bool forceRebuild = false)
    {
        var switching = Task.CompletedTask;
        // PrepareAsync waits for a frame of the world, and a frame passes only when the loop below
        // calls for one.
        world.Run(() => switching = manager.SwitchModeAsync(mode, transition: false, forceRebuild, default));
        while (!switching.IsCompleted)
            world.Frame(0.02);

        // GetResult rethrows the exception itself, where Wait would wrap it in an
        // AggregateException.
        switching.GetAwaiter().GetResult();
    }
}

public class TestBuilder : Component, IGameModeBuilder
{
    public bool HasBegun { get; private set; }

    public virtual Task PrepareAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);

    public void Build() => HasBegun = true;

    public Task TearDownAsync(CancellationToken cancellation) =>
        throw new InvalidOperationException("A builder that fails to clean up goes all the same.");
}

public sealed class UnreadyTestBuilder : TestBuilder
{
    /// <summary>
    /// Without async this throws at the call itself and returns no faulted task.
    /// </summary>
    public override Task PrepareAsync(CancellationToken cancellation) => throw new InvalidOperationException("It is not ready.");
}

[GameAsset("Generic-Builder", "TestMode")]
public sealed class TestModeTemplate : Template
{
    public override void Build(SceneObject root) => root.Add<TestBuilder>();
}

[GameAsset("Generic-Builder", "UnreadyTestMode")]
public sealed class UnreadyTestModeTemplate : Template
{
    public override void Build(SceneObject root) => root.Add<UnreadyTestBuilder>();
}
