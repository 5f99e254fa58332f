/*
 * Builds the game's asset lists by reflection over one assembly. Concrete template types are
 * instantiated once per asset attribute and scene collections once each; both become pairs of path
 * and reference, which Collect folds into collections of groups. Pools and preloaded objects come
 * from the same template types but go into flat lists. On the way scene templates are registered
 * with the world, and scene collections are given it to register, so a call changes the world
 * besides returning a result.
 */
using System.Reflection;
using Engine.Content;
using MirelleAPI.Scripts.Containers;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>Lists all assets of the game: templates by their attributes, collections of scenes by their type, folders of content files.</summary>
public static class AssetCatalogue
{
    /// <summary>Finds the templates of an assembly. Scenes among them become loadable in the world.</summary>
    public static Assets Create(GameWorld world, Assembly assembly)
    {
        var types = assembly.GetTypes().Where(IsTemplate).ToList();
        // The query runs only while GameAssetCollections is built below. Enumerating it a second
        // time would create and register every collection again.
        var scenes =
            from type in assembly.GetTypes()
            where type.IsSubclassOf(typeof(SceneCollection)) && !type.IsAbstract
            let collection = (SceneCollection)Activator.CreateInstance(type)!
            from key in collection.Register(world)
            select (collection.Container, new ObjectReference(key, new SceneReference(key)));
        var files = ContentFolders.Collect(world.Get<ContentStore>());
        return new Assets
        {
            GameAssetCollections = [.. Collect(ReferencesOf<GameAssetAttribute>(world, types).Concat(scenes)), files],
            UIAssetCollections = [.. Collect(ReferencesOf<UIAssetAttribute>(world, types)), files],
            ObjectPoolContainers =
            [
                .. from type in types
                   from pool in type.GetCustomAttributes<PoolAssetAttribute>()
                   select new ObjectPoolContainer(pool.Key, Reference(world, type, pool.Key), pool.Capacity),
            ],
            PreloadedAssetGroup = new PreloadedAssetGroup
            {
                Container =
                [
                    .. from type in types
                       from preloaded in type.GetCustomAttributes<PreloadedAssetAttribute>()
                       select new ObjectReferenceByOrder(Reference(world, type, type.Name), preloaded.ExecutionOrder),
                ],
            },
        };
    }

    private static bool IsTemplate(Type type) =>
        !type.IsAbstract && (type.IsSubclassOf(typeof(Template)) || type.IsSubclassOf(typeof(SceneTemplate)));

    private static IEnumerable<(string Path, ObjectReference Asset)> ReferencesOf<T>(GameWorld world, List<Type> types) where T : AssetAttribute =>
        from type in types
        from asset in type.GetCustomAttributes<T>()
        select (asset.Container, new ObjectReference(asset.Key, Reference(world, type, asset.Key)));

    /// <summary>
    /// Makes a new instance for each call, so a type with two attributes yields two assets, each
    /// under its own key.
    /// </summary>
    private static AssetReference Reference(GameWorld world, Type type, string key)
    {
        // Needs a public constructor without parameters; a template type lacking one makes the
        // whole listing throw.
        var made = Activator.CreateInstance(type);
        if (made is Template template)
        {
            // Has to come before the TemplateReference, which takes over the name when it is
            // constructed.
            template.Name = key;
            return new TemplateReference(template);
        }

        world.Scenes.Register(key, ((SceneTemplate)made!).Build);
        return new SceneReference(key);
    }

    /// <summary>
    /// Groups twice, by the whole path and then by the part before its first hyphen:
    /// "UIAssets-UI-Assets" becomes container "UI-Assets" in collection "UIAssets".
    /// </summary>
    private static IEnumerable<AssetCollection> Collect(IEnumerable<(string Path, ObjectReference Asset)> assets) =>
        from asset in assets
        group asset.Asset by asset.Path into container
        let keys = Extensions.GetKeys(container.Key)
        group new AssetGroup(keys.ContainerKey, [.. container]) by keys.CollectionKey into collection
        select new AssetCollection(collection.Key, [.. collection]);
}
