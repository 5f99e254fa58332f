using Engine.Content;
using Game.AssetLoading;

namespace MirelleAPI.Scripts.Containers;

/// <summary>Points to something that can be loaded. What is loaded is shared, and releasing it takes nothing from its users.</summary>
public abstract class AssetReference
{
    internal abstract object Load(ContentStore content);

    internal abstract Task<object> LoadAsync(ContentStore content, CancellationToken cancellation);

    internal abstract void Release(ContentStore content);
}

/// <summary>A template. It is loaded when the content that it lists is.</summary>
public sealed class TemplateReference(Template template) : AssetReference
{
    public override string ToString() => template.Name;

    internal override object Load(ContentStore content) => template;

    internal override async Task<object> LoadAsync(ContentStore content, CancellationToken cancellation)
    {
        await content.LoadAllAsync(template.Content, cancellation: cancellation);
        return template;
    }

    internal override void Release(ContentStore content)
    {
        foreach (var key in template.Content)
            content.Release(key);
    }
}

/// <summary>A file of the content folder, such as a sound.</summary>
public sealed class ContentReference<T>(string key) : AssetReference where T : class
{
    public override string ToString() => key;

    internal override object Load(ContentStore content) => content.Load<T>(key);

    internal override async Task<object> LoadAsync(ContentStore content, CancellationToken cancellation) =>
        await content.LoadAsync<T>(key, cancellation);

    internal override void Release(ContentStore content) => content.Release<T>(key);
}

/// <summary>A scene that is registered under this name.</summary>
public sealed class SceneReference(string name) : AssetReference
{
    public string SceneName { get; } = name;

    public override string ToString() => SceneName;

    internal override object Load(ContentStore content) => throw new NotSupportedException($"'{SceneName}' is a scene and can't be copied.");

    internal override Task<object> LoadAsync(ContentStore content, CancellationToken cancellation) => Task.FromResult(Load(content));

    internal override void Release(ContentStore content)
    {
    }
}
