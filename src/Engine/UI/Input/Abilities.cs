namespace Engine.UI;

/// <summary>Finds and calls the components with one pointer ability.</summary>
internal static class Abilities<T> where T : class
{
    /// <summary>The nearest object, from the given one upwards, that has the ability.</summary>
    public static SceneObject? FindOwner(SceneObject from)
    {
        for (var at = from.Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<T>() is { } found && IsRunning(found))
                return at.Object;
        }

        return null;
    }

    /// <summary>
    /// Calls all components of the object that have the ability, since sounds and effects sit beside the button they belong
    /// to. Does nothing when the object was switched off or destroyed meanwhile.
    /// </summary>
    public static void Call<TValue>(SceneObject? owner, TValue value, Action<T, TValue> call)
    {
        if (!owner.Exists())
            return;

        for (var i = 0; i < owner.Components.Count; i++)
        {
            if (owner.Components[i] is not T target || !IsRunning(target))
                continue;

            var component = owner.Components[i];
            component.World.Guard(component, (target, value, call), static each => each.call(each.target, each.value));
            if (owner.IsDestroyed)
                return;
        }
    }

    public static bool IsRunning(T target) => target is Component { IsRunning: true };
}
