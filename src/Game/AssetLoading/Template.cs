using Engine.Content;

namespace Game.AssetLoading;

/// <summary>
/// What an object or a screen is made of. Its attribute names the container and the key by which the asset loader finds it;
/// nothing else has to know the class.
/// </summary>
public abstract class Template
{
    /// <summary>The key that this template is found by; new objects are called the same.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>
    /// What <see cref="Build"/> takes from the content store. An asynchronous load gets it in the background first; whatever
    /// is not listed is loaded while the frame waits.
    /// </summary>
    public virtual IReadOnlyCollection<ContentKey> Content => [];

    /// <summary>Fills a new object, which is placed and activated afterwards.</summary>
    public abstract void Build(SceneObject root);
}

/// <summary>Makes an object of a model and nothing else.</summary>
internal sealed class ModelTemplate : Template
{
    private readonly ContentKey model;

    public ModelTemplate(ContentKey model) => (this.model, Name) = (model, Path.GetFileName(model.Name));

    public override IReadOnlyCollection<ContentKey> Content => [model];

    public override void Build(SceneObject root) => root.World.Get<ContentStore>().Load<Model>(model.Name).AddTo(root);
}

/// <summary>
/// What a scene is made of, such as a level that takes long to build. It is found like a <see cref="Template"/>, but loaded as a
/// scene of its own.
/// </summary>
public abstract class SceneTemplate
{
    /// <inheritdoc cref="SceneBuilder"/>
    public abstract Task Build(SceneObject root, IProgress<float> progress, CancellationToken cancellation);
}

/// <summary>Scenes of one container that are found when the game starts, such as one for each file of a folder.</summary>
public abstract class SceneCollection
{
    public abstract string Container { get; }

    /// <summary>Makes the scenes loadable in the world.</summary>
    /// <returns>Their names, by which the asset loader finds them too.</returns>
    public abstract IEnumerable<string> Register(GameWorld world);
}

/// <summary>Where the asset loader finds a template: a container such as "SpinnerCollection-Spinners", and a key in it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public abstract class AssetAttribute(string container, string key) : Attribute
{
    public string Container { get; } = container;

    public string Key { get; } = key;
}

/// <summary>For objects of the game's world.</summary>
public sealed class GameAssetAttribute(string container, string key) : AssetAttribute(container, key);

/// <summary>For screens and other parts of the interface.</summary>
public sealed class UIAssetAttribute(string container, string key) : AssetAttribute(container, key);

/// <summary>Makes a template available through a pool that keeps returned objects, up to its capacity, for their next use.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PoolAssetAttribute(string key, int capacity = 100) : Attribute
{
    public string Key { get; } = key;

    public int Capacity { get; } = capacity;
}

/// <summary>One object of the template is made at the start, before the main scene; lower orders come first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PreloadedAssetAttribute(int executionOrder) : Attribute
{
    public int ExecutionOrder { get; } = executionOrder;
}
