using System.Diagnostics;

namespace Game.AssetLoading;

/// <summary>Makes scene objects from templates: built asleep, placed, and only then woken.</summary>
internal sealed class ObjectFactory(GameWorld world)
{
    /// <summary>What asynchronous copies may take of one frame; those that are left wait for the next.</summary>
    private const double FrameBudgetMs = 4;

    private long frame;
    private double spentMs;

    /// <param name="position">In the world. Without it the object lies at its parent's origin.</param>
    public SceneObject Instantiate(
        Template template, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null, bool isActive = true)
    {
        // The parent may have gone while the content was loaded.
        if (parent is { Object.IsDestroyed: true })
            throw new MissingObjectException(parent.Object.Name);

        var copy = new SceneObject(template.Name, world.Scenes.Active, parent, active: false);
        try
        {
            template.Build(copy);
            copy.Transform.Place(position, rotation);
        }
        catch
        {
            copy.DestroyNow();
            throw;
        }

        copy.IsActiveSelf = isActive;
        return copy;
    }

    public async Task<SceneObject> InstantiateAsync(Template template, CancellationToken cancellation, Transform? parent = null)
    {
        while (frame == world.Clock.FrameCount && spentMs >= FrameBudgetMs)
            await world.Tasks.NextFrame(cancellation);

        cancellation.ThrowIfCancellationRequested();
        var start = Stopwatch.GetTimestamp();
        // Which copy is made first depends on the machine, and its chance must not.
        var copy = world.Seeded(0, () => Instantiate(template, parent));
        spentMs = Stopwatch.GetElapsedTime(start).TotalMilliseconds + (frame == world.Clock.FrameCount ? spentMs : 0);
        frame = world.Clock.FrameCount;
        return copy;
    }
}

internal static class Placing
{
    /// <summary>Moves an object in the world, as far as a place was given.</summary>
    public static void Place(this Transform transform, Vector3? position, Quaternion? rotation)
    {
        if (rotation is { } turned)
            transform.Rotation = turned;

        if (position is { } moved)
            transform.Position = moved;
    }
}
