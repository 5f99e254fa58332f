namespace Engine;

/// <summary>
/// Sets of layers, one bit for each, by which collisions, queries and cameras choose. What the numbers mean is up to the game;
/// <see cref="SceneObject.Layer"/> holds them.
/// </summary>
public static class LayerMask
{
    public const int All = -1;

    public static int Of(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers)
            mask |= 1 << layer;

        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask >> layer & 1) != 0;
}
