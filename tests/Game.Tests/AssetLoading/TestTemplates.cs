/*
 * Small templates that tests reach through the keys in their attributes, once ProjectBuilder has
 * been created with this assembly. They cover an object with content, one that fails, a pooled
 * one, two preloaded ones and a scene. Barrel.Holder keeps what it saw when it was created, for
 * the tests to compare.
 */
using System.Numerics;
using Engine.Content;
using Game.AssetLoading;

namespace Game.Tests.AssetLoading;

/// <summary>
/// One template under three keys, so that objects from different containers share the same barrel.
/// </summary>
[GameAsset("Test-Props", "Barrel"), GameAsset("Test-Props", "Barrel_Old"), UIAsset("TestScreens", "Barrel")]
public sealed class BarrelTemplate : Template
{
    /// <summary>
    /// Names the content that Build then loads from the store.
    /// </summary>
    public override IReadOnlyCollection<ContentKey> Content => [ContentKey.Of<Barrel>("barrel")];

    public override void Build(SceneObject root)
    {
        new SceneObject("Lid", root.Transform);
        root.Add(new Barrel.Holder { Barrel = root.World.Get<ContentStore>().Load<Barrel>("barrel") });
    }
}

/// <summary>What barrels are made of; its file tells how long it takes to read.</summary>
public sealed class Barrel
{
    public sealed class Holder : Component
    {
        public Barrel? Barrel { get; init; }

        public Vector3? CreatedAt { get; private set; }

        public int Chance { get; private set; }

        /// <summary>
        /// Taken once at creation, so later moves don't change it.
        /// </summary>
        protected override void OnCreated() => (CreatedAt, Chance) = (Transform.Position, World.NewRandom().Next());
    }
}

[GameAsset("Test-Props", "Broken")]
public sealed class BrokenTemplate : Template
{
    /// <summary>
    /// Fails when the root already exists, which must then be removed again.
    /// </summary>
    public override void Build(SceneObject root) => throw new InvalidOperationException("no wood left");
}

[PoolAsset("TestCoin", capacity: 2)]
public sealed class CoinTemplate : Template
{
    public override void Build(SceneObject root) => new SceneObject("Icon", root.Transform);
}

/// <summary>
/// Stands before EarlyTemplate here but has the higher number, so only sorting by number puts it
/// second.
/// </summary>
[PreloadedAsset(4)]
public sealed class LateTemplate : Template
{
    public override void Build(SceneObject root)
    {
    }
}

[PreloadedAsset(-5)]
public sealed class EarlyTemplate : Template
{
    public override void Build(SceneObject root)
    {
    }
}

[GameAsset("Test-Levels", "TestHarbour")]
public sealed class HarbourTemplate : SceneTemplate
{
    public override Task Build(SceneObject root, IProgress<float> progress, CancellationToken cancellation)
    {
        new SceneObject("Pier", root.Transform);
        return Task.CompletedTask;
    }
}
