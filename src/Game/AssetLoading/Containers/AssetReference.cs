using Engine.Content;
using Game.AssetLoading;

namespace MirelleAPI.Scripts.Containers;

/// <summary>Points to what stands behind a key.</summary>
public abstract record AssetReference(string Name)
{
    public sealed override string ToString() => Name;
}

/// <summary>An object, made by a template.</summary>
public sealed record TemplateReference(Template Template) : AssetReference(Template.Name);

/// <summary>A scene that is registered under this name.</summary>
public sealed record SceneReference(string Name) : AssetReference(Name);

/// <summary>What a file of the content store holds, such as a material.</summary>
public sealed record FileReference(ContentKey Key) : AssetReference(Key.Name);
