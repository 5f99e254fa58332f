namespace Engine;

/// <summary>Something that lives in a world and can be destroyed: an object or a component.</summary>
public abstract class EngineObject
{
    private static int lastId;

    /// <summary>Unique in this process and never used again, so it may serve as a key for as long as one likes.</summary>
    public int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>Throws a <see cref="MissingObjectException"/> once it was taken apart.</summary>
    public abstract GameWorld World { get; }

    /// <summary>True from the moment of the call that destroys it, although it is taken apart at the end of the frame.</summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>Takes it apart at the end of the frame, with everything below an object; from now on all of it counts as missing.</summary>
    public void Destroy()
    {
        if (!IsDestroyed)
            World.DestroyLater(this);
    }

    /// <summary>Takes it apart before the call returns.</summary>
    public abstract void DestroyNow();

    internal abstract void MarkDestroyed();
}

/// <summary>The one way to ask whether a kept reference still leads to something.</summary>
public static class Existence
{
    /// <summary>
    /// False for null and for a destroyed object, its transform and its components. Works through interfaces too,
    /// because features keep references to abilities, not to classes.
    /// </summary>
    public static bool Exists([NotNullWhen(true)] this object? reference) => reference switch
    {
        EngineObject { IsDestroyed: true } or Transform { Object.IsDestroyed: true } => false,
        _ => reference is not null,
    };

    /// <summary>The reference itself, or null once it is destroyed; for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? reference) where T : class => reference.Exists() ? reference : null;
}

/// <summary>Somebody used an object after it was taken apart. Asynchronous work treats this like a cancellation.</summary>
public sealed class MissingObjectException(string name) : InvalidOperationException($"'{name}' was destroyed.");
