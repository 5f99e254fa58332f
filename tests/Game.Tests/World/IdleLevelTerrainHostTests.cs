/*
 * Drives the terrain host through asynchronous loads and checks that only the level asked for last
 * stands, also after a cancel or a clear. Begin starts a load within the world and returns its
 * task; Wait turns frames until that task ends and passes on its failure. The tests then compare
 * ContentRoot and the names of the loaded scenes, where "Main" is the scene that holds the host.
 */
using Builders;
using Engine.Content;
using Engine.Physics;
using Game.AssetLoading;
using Game.World;
using Game.World.Courses;
using Kestrun.Whirlix;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests.World;

public sealed class IdleLevelTerrainHostTests : IDisposable
{
    private static readonly ContentIndex Index = new(ContentIndex.FindFolder());

    private readonly GameWorld world = new();
    private readonly IdleLevelTerrainHost host;

    public IdleLevelTerrainHostTests()
    {
        // Rethrows what a component throws, so that a test doesn't go on after such a failure.
        world.OnComponentFailed = static (_, exception) => throw exception;
        world.AddModule(new ContentStore(Index).AddEngineTypes());
        world.AddModule(new SettingsStore(Index));
        world.AddModule(new PhysicsWorld(world));
        var main = world.Scenes.Create("Main");
        ProjectBuilder.Create(world, typeof(IdleLevelTerrainHost).Assembly);
        host = new SceneObject("Terrain host", main).Add<IdleLevelTerrainHost>();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_level_replaces_the_last_one_and_can_be_cleared()
    {
        Spawn("Level_1");
        var first = host.ContentRoot;
        Assert.Equal("Level_1", first?.Object.Name);

        Spawn("Level_2");
        Assert.Equal("Level_2", host.ContentRoot?.Object.Name);
        Assert.True(first?.Object.IsDestroyed);

        host.ClearTerrain();
        Assert.Null(host.ContentRoot);
        Assert.Equal(["Main"], world.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void A_missing_level_is_told_by_its_file() =>
        Assert.Contains("levels/Level_99.json", Assert.Throws<ContentException>(() => Spawn("Level_99")).Message);

    [Fact]
    public void A_cancelled_load_leaves_nothing()
    {
        using var source = new CancellationTokenSource();
        var spawn = Begin("Level_1", source.Token);
        // Cancelled before Wait turns the first frame, while the load is still under way.
        source.Cancel();

        Assert.ThrowsAny<OperationCanceledException>(() => Wait(spawn));
        Assert.Null(host.ContentRoot);
        Assert.Equal(["Main"], world.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void The_level_asked_for_last_stands_alone_however_long_the_others_take()
    {
        var first = Begin("Level_1", default);
        var second = Begin("Level_2", default);

        // Its own token is never cancelled; the second request alone ends the first load.
        Assert.ThrowsAny<OperationCanceledException>(() => Wait(first));
        Wait(second);

        Assert.Equal("Level_2", host.ContentRoot?.Object.Name);
        Assert.Equal(["Main", "Level_2"], world.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void A_level_that_is_cleared_while_it_loads_does_not_come()
    {
        var spawn = Begin("Level_1", default);
        // Nothing stands yet, so clearing has to reach the load that is still running.
        host.ClearTerrain();

        Assert.ThrowsAny<OperationCanceledException>(() => Wait(spawn));
        Assert.Equal(["Main"], world.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void A_level_may_be_a_template_and_is_won_and_lost_like_others()
    {
        // The template lives in the test assembly, which the constructor did not pass to the
        // builder, so this has to happen before the level is asked for.
        ProjectBuilder.Create(world, typeof(HeathTemplate).Assembly);

        Wait(Begin("Heath", default, HeathTemplate.Container));

        Assert.Equal("Heath", host.ContentRoot?.Object.Name);
        Assert.Single(world.FindAll<FinishLine>());
        Assert.Single(world.FindAll<WhirlixRunDistanceFlagSpawner>());
        Assert.Single(world.FindAll<FallCheck>());

        host.ClearTerrain();
        Assert.Empty(world.FindAll<LevelCourse>());
    }

    private void Spawn(string level) => Wait(Begin(level, default));

    private Task Begin(string level, CancellationToken cancellation, string container = LevelTerrainRequest.Levels)
    {
        // Run must call the lambda before it returns; otherwise this finished task would go back
        // and Wait would end at once.
        var spawn = Task.CompletedTask;
        world.Run(() => spawn = host.SpawnTerrainAsync(new LevelTerrainRequest(container, level), cancellation));
        return spawn;
    }

    private void Wait(Task task)
    {
        while (!task.IsCompleted)
        {
            world.Frame(0.02);
            Thread.Sleep(1);
        }

        // Throws the task's own exception rather than an AggregateException, which the exact type
        // check for ContentException relies on.
        task.GetAwaiter().GetResult();
    }
}

/// <summary>A level that no file describes.</summary>
[GameAsset(Container, "Heath")]
public sealed class HeathTemplate : Template
{
    /// <summary>
    /// Has to be a constant, as the attribute above uses it as an argument.
    /// </summary>
    public const string Container = "Test-Courses";

    public override void Build(SceneObject root)
    {
        var course = new CourseData { Length = 300, Road = [new RoadPoint(0), new RoadPoint(300)] };
        CourseBuilder.Prepare(course, root.World.Get<SettingsStore>(), root.World.Get<ContentStore>())
            .Instantiate("Course", root.Transform).IsActiveSelf = true;
    }
}
