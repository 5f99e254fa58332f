/*
 * Walks a delegate's invocation list in order of subscription and calls each entry in a try of its
 * own, since a plain invocation would end at the first exception.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Raises events for whoever listens. Listeners don't know each other, so one that fails is reported and keeps neither the others nor the
/// raiser from going on.
/// </summary>
public static class GuardedCalls
{
    /// <summary>
    /// The compiler fills in the name from the caller's expression, so Changed.Raise() logs "A
    /// listener of Changed failed."
    /// </summary>
    public static void Raise(this Action? listeners, [CallerArgumentExpression(nameof(listeners))] string name = "")
    {
        // Null, an event without listeners, gives no entries. Delegates are immutable, so whoever
        // subscribes or leaves during the loop only affects later raises.
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Report(exception, name);
            }
        }
    }

    public static void Raise<T>(this Action<T>? listeners, T value, [CallerArgumentExpression(nameof(listeners))] string name = "")
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                // If the value is a mutable object, later listeners see what earlier ones changed
                // in it.
                listener(value);
            }
            catch (Exception exception)
            {
                Report(exception, name);
            }
        }
    }

    public static void Raise<T1, T2>(
        this Action<T1, T2>? listeners, T1 first, T2 second, [CallerArgumentExpression(nameof(listeners))] string name = "")
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(first, second);
            }
            catch (Exception exception)
            {
                // Nothing is rethrown, so the loop goes on.
                Report(exception, name);
            }
        }
    }

    private static void Report(Exception exception, string name) => Log.Error($"A listener of {name} failed.", exception);
}
