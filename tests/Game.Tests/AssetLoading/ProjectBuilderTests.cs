/*
 * Checks what ProjectBuilder makes of the templates in this assembly: objects and scenes by
 * container and key, preloaded objects, and pools. The constructor sets up a world with a content
 * store that knows one barrel file, a scene called Main and the builder. Calls that answer at once
 * are tested directly. Those that return a task go through Run, which starts them inside the world
 * and lets frames pass until they end.
 */
using System.Numerics;
using Engine.Content;
using MirelleAPI.Scripts.Builders;
using MirelleAPI.Scripts.Utils;

namespace Game.Tests.AssetLoading;

public sealed class ProjectBuilderTests : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly GameWorld world = new();
    private readonly ProjectBuilder builder;

    public ProjectBuilderTests()
    {
        folder.Write("barrels/barrel.txt", "");
        var content = world.AddModule(new ContentStore(new ContentIndex(folder)));
        // The file is not read; each load makes a new Barrel. Two objects with the same Barrel
        // therefore prove that it was loaded once and shared.
        content.AddType("barrels", ".txt", static _ => new Barrel());
        world.Scenes.Create("Main");
        builder = ProjectBuilder.Create(world, typeof(BarrelTemplate).Assembly);
    }

    public void Dispose()
    {
        world.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void An_object_is_complete_placed_and_served_before_it_wakes()
    {
        var served = new List<(string Name, bool WasActive)>();
        // Notes whether the object was already active when its component was served; it must not
        // be.
        world.Serve = component => served.Add((component.Object.Name, component.Object.IsActive));

        var barrel = ProjectBuilder.GetGameAsset("Test-Props", "Barrel_Old", position: new Vector3(1, 2, 3));

        Assert.Equal([("Barrel_Old", false)], served);
        // The holder wrote this down in OnCreated, so the position must have been set before that
        // and not afterwards.
        Assert.Equal(new Vector3(1, 2, 3), barrel.Get<Barrel.Holder>()!.CreatedAt);
        Assert.Same(world.Scenes.Active, barrel.Scene);
        Assert.NotNull(barrel.Transform.Find("Lid"));
    }

    /// <summary>
    /// The first two cases miss the collection and the container, the parts before and behind the
    /// hyphen. The third shows that upper and lower case matter in a key. The last container
    /// exists, but only for UI assets.
    /// </summary>
    [Theory]
    [InlineData("Nothing-Props", "Barrel", "Asset Container with key Nothing not found")]
    [InlineData("Test-Nothing", "Barrel", "Asset Container not found: Collection Key: Test | Container Name Nothing")]
    [InlineData("Test-Props", "barrel", "Asset Key barrel not found in container Props")]
    [InlineData("TestScreens", "Barrel", "Asset Container with key TestScreens not found")]
    public void A_wrong_key_is_told_by_what_was_searched(string container, string key, string message) =>
        Assert.Equal(message, Assert.Throws<KeyNotFoundException>(() => ProjectBuilder.GetGameAsset(container, key)).Message);

    [Fact]
    public void Content_is_shared_by_copies_and_outlives_the_release_of_one_of_them()
    {
        var first = ProjectBuilder.GetGameAsset("Test-Props", "Barrel");
        var second = ProjectBuilder.GetUIAsset("TestScreens", "Barrel");
        ProjectBuilder.DestroyGameAsset(first, "Test-Props", "Barrel");
        // Lets the destruction take effect before it is checked.
        world.Frame(0.02);

        var third = ProjectBuilder.GetGameAsset("Test-Props", "Barrel");

        Assert.False(first.Exists());
        // The second object still used the barrel when the first was released. Had the release
        // dropped it, the third would hold a new one.
        Assert.Same(second.Get<Barrel.Holder>()!.Barrel, third.Get<Barrel.Holder>()!.Barrel);
    }

    [Fact]
    public void A_template_that_fails_leaves_nothing_behind()
    {
        var before = world.Scenes.Active.Roots.Count;

        Assert.Throws<InvalidOperationException>(() => ProjectBuilder.GetGameAsset("Test-Props", "Broken"));

        Assert.Equal(before, world.Scenes.Active.Roots.Count);
    }

    [Fact]
    public void Scenes_are_assets_too()
    {
        // A scene template has a key like an object's, but it can't be asked for as an object.
        Assert.Throws<ContentLoadException>(() => ProjectBuilder.GetGameAsset("Test-Levels", "TestHarbour"));
        var harbour = Run(() => ProjectBuilder.LoadGameSceneAdditiveAsync("Test-Levels", "TestHarbour", default));
        // The template builds Pier below the root it is given, and Pier is then a root of the
        // loaded scene.
        Assert.Equal(["Pier"], harbour.Roots.Select(static root => root.Name));

        ProjectBuilder.UnloadGameScene(harbour);
        Assert.Equal(["Main"], world.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void An_object_that_comes_later_wakes_where_it_belongs()
    {
        var anchor = new SceneObject("Anchor", world.Scenes.Active).Transform;
        // Far from the origin, so an object that woke before it got its parent would note another
        // place.
        anchor.Position = new Vector3(0, 0, 256);

        var barrel = Run(() => ProjectBuilder.GetGameAssetAsync("Test-Props", "Barrel", default, anchor));

        Assert.Equal(anchor.Position, barrel.Get<Barrel.Holder>()!.CreatedAt);

        anchor.Object.DestroyNow();
        // The parent is gone before the request, which then fails and does not place the object
        // elsewhere.
        Assert.Throws<MissingObjectException>(() => Run(() => ProjectBuilder.GetGameAssetAsync("Test-Props", "Barrel", default, anchor)));
    }

    [Fact]
    public void The_chance_of_an_object_that_comes_later_is_the_same_whatever_came_before_it()
    {
        var first = Run(() => ProjectBuilder.GetGameAssetAsync("Test-Props", "Barrel", default));
        // Draws once more from the world in between. The two chances are equal only if those of
        // later objects don't depend on how many draws came before.
        world.NewRandom();
        var second = Run(() => ProjectBuilder.GetGameAssetAsync("Test-Props", "Barrel", default));

        Assert.Equal(first.Get<Barrel.Holder>()!.Chance, second.Get<Barrel.Holder>()!.Chance);
    }

    [Fact]
    public void A_cancelled_request_ends_as_cancelled_and_makes_nothing()
    {
        using var cancelled = new CancellationTokenSource();
        cancelled.Cancel();
        var before = world.Scenes.Active.Roots.Count;

        Assert.ThrowsAny<OperationCanceledException>(() => Run(() => ProjectBuilder.GetGameAssetAsync("Test-Props", "Barrel", cancelled.Token)));

        Assert.Equal(before, world.Scenes.Active.Roots.Count);
    }

    [Fact]
    public void Preloaded_objects_come_in_their_order_and_outlive_their_scene()
    {
        var progress = new List<float>();

        Run(() => builder.Initialize(new Reporter(progress)));
        // Takes Main away, so what is left must live in the persistent scene.
        world.Scenes.Unload(world.Scenes.Active);

        Assert.True(builder.IsInitialized);
        Assert.Equal(["ProjectBuilder", "EarlyTemplate", "LateTemplate"], world.Scenes.Persistent.Roots.Select(root => root.Name));
        // After 0.15 the remaining 0.85 is shared by the two preloaded templates: 0.15 + 0.425 =
        // 0.575, then 1. The end is reported once more.
        Assert.Equal([0, 0.15, 0.575, 1, 1], progress.Select(value => Math.Round(value, 4)));
    }

    [Fact]
    public void A_pool_hands_out_what_came_back_unless_it_died_meanwhile()
    {
        var first = ProjectBuilder.GetObjectFromPool("TestCoin");
        ProjectBuilder.ReleaseObjectToPool("TestCoin", first);
        Assert.False(first.IsActiveSelf);
        // The same object can't come back twice, or the pool would hand it to two users.
        Assert.Throws<InvalidOperationException>(() => ProjectBuilder.ReleaseObjectToPool("TestCoin", first));

        var parent = ProjectBuilder.GetGameAsset("Test-Props", "Barrel", position: Vector3.UnitX).Transform;
        var again = ProjectBuilder.GetObjectFromPool("TestCoin", parent);
        Assert.Same(first, again);
        Assert.Equal((true, Vector3.UnitX), (again.IsActive, again.Transform.Position));

        ProjectBuilder.ReleaseObjectToPool("TestCoin", again);
        parent.Object.DestroyNow();

        // The pooled coin may have died with its former parent, so the pool has to check before it
        // hands one out. It must be alive, and inactive as asked.
        Assert.True(ProjectBuilder.GetObjectFromPool("TestCoin", isActive: false) is { IsDestroyed: false, IsActiveSelf: false });
    }

    [Fact]
    public void A_pool_keeps_no_more_than_its_capacity_and_nothing_after_it_was_cleared()
    {
        var coins = Enumerable.Range(0, 4).Select(_ => ProjectBuilder.GetObjectFromPool("TestCoin")).ToList();
        foreach (var coin in coins.Take(3))
            ProjectBuilder.ReleaseObjectToPool("TestCoin", coin);

        // The pool for coins has room for 2. The third to come back is destroyed, and the fourth
        // was never returned.
        Assert.Equal([true, true, false, true], coins.Select(coin => coin.Exists()));

        ProjectBuilder.ClearAllPools();
        // A coin that was out while the pools were cleared is destroyed on its return and not
        // kept.
        ProjectBuilder.ReleaseObjectToPool("TestCoin", coins[3]);

        Assert.DoesNotContain(coins, coin => coin.Exists());
    }

    [Fact]
    public void A_pool_counts_what_is_in_use()
    {
        var coins = Enumerable.Range(0, 3).Select(_ => ProjectBuilder.GetObjectFromPool("TestCoin")).ToList();
        ProjectBuilder.ReleaseObjectToPool("TestCoin", coins[0]);
        coins[1].DestroyNow();
        // 3 handed out, less 1 returned and 1 destroyed, leaves 1.
        Assert.Equal(1, ProjectBuilder.GetActiveCount("TestCoin"));

        ProjectBuilder.ClearPool("TestCoin");

        Assert.Equal(0, ProjectBuilder.GetActiveCount("TestCoin"));
        // Clearing destroys the coin that lay in the pool. The one in use lives on but is no
        // longer counted.
        Assert.Equal([false, false, true], coins.Select(coin => coin.Exists()));
    }

    /// <summary>
    /// Later hyphens belong to the container. Without any hyphen the whole path is both parts, and
    /// with one at the end the container is empty.
    /// </summary>
    [Theory]
    [InlineData("UIAssets-UI-Assets", "UIAssets", "UI-Assets")]
    [InlineData("Pool", "Pool", "Pool")]
    [InlineData("A-", "A", "")]
    public void A_path_splits_at_its_first_hyphen(string path, string collection, string container) =>
        Assert.Equal((collection, container), Extensions.GetKeys(path));

    /// <summary>
    /// The key ends before the underscore, whereas "(Clone)" at the beginning of a name is left
    /// alone.
    /// </summary>
    [Theory]
    [InlineData("Coin", "Coin")]
    [InlineData("Coin_Big(Clone)", "Coin")]
    [InlineData("(Clone)Coin", "(Clone)Coin")]
    public void An_objects_name_tells_the_key_that_it_was_asked_for_by(string name, string key) =>
        Assert.Equal(key, new SceneObject(name, world.Scenes.Active).GetAssetKey());

    /// <summary>
    /// The inner Run returns only once the task has ended and throws its failure itself, so Result
    /// neither waits nor wraps an exception.
    /// </summary>
    private T Run<T>(Func<Task<T>> start)
    {
        Task<T>? work = null;
        Run(() => (Task)(work = start()));
        return work!.Result;
    }

    /// <summary>Starts work as a frame would and lets frames pass until it is done.</summary>
    private void Run(Func<Task> start)
    {
        // Relies on world.Run calling start before it returns. Otherwise the loop would find this
        // completed task and stop at once.
        var work = Task.CompletedTask;
        world.Run(() => work = start());
        while (!work.IsCompleted)
        {
            world.Frame(0.02);
            // Leaves background threads some time between frames.
            Thread.Sleep(1);
        }

        // Throws the exception of the work itself, where Wait would wrap it in an
        // AggregateException that the tests don't expect.
        work.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Adds each value at once on the calling thread. Progress&lt;T&gt; would post them, and they
    /// could arrive late or out of order.
    /// </summary>
    private sealed class Reporter(List<float> reports) : IProgress<float>
    {
        public void Report(float value) => reports.Add(value);
    }
}
