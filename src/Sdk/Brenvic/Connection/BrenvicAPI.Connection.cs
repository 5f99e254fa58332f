namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Whether this machine has a network. The system knows, so no server is asked.</summary>
    public static async Task<bool> HasInternetConnection() => Mono is { } mono && await mono.Connection.Look();

    /// <summary>From now on the listener hears when the machine loses its network or gets one. Somebody looks once a second.</summary>
    public static void AddConnectionStatusListener(Action<bool> listener) => Mono?.Connection.Add(listener);

    public static void RemoveConnectionStatusListener(Action<bool> listener) => Mono?.Connection.Remove(listener);
}
