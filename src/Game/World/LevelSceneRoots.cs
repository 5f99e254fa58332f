using Game.Levels;

namespace Game.World;

/// <summary>Tells a level apart from what else may stand at the top of its scene.</summary>
public static class LevelSceneRoots
{
    private const string DirectionalLight = "Directional Light";
    private const string ChestArea = "ChestArea";

    /// <summary>The object that is named after a level, or else the first that can be one.</summary>
    public static Transform? FindContentRoot(Scene? scene)
    {
        if (scene is not { IsLoaded: true })
            return null;

        SceneObject? first = null;
        foreach (var root in scene.Roots)
        {
            if (IsDirectionalLight(root) || IsChestArea(root))
                continue;

            if (LevelAssetKey.IsOfLevel(root.Name))
                return root.Transform;

            first ??= root;
        }

        return first?.Transform;
    }

    public static bool IsDirectionalLight(SceneObject? root) => root?.Name == DirectionalLight;

    public static bool IsChestArea(SceneObject? root) =>
        root?.Name == ChestArea || root?.Name.StartsWith(ChestArea + "_", StringComparison.Ordinal) == true;
}
