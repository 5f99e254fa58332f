using Engine.Web;

namespace Game.Flow;

/// <summary>Finds out whether there is a connection, with one request at a time for everybody who asks.</summary>
/// <param name="address">Any answer but an error counts. Without an address there is always a connection.</param>
public sealed class InternetProbe(WebRequests web, string address)
{
    private const double LimitSeconds = 3;

    private Task<bool>? running;

    /// <summary>Null before the first answer.</summary>
    public bool? LastResult { get; private set; }

    public bool IsProbing => running is { IsCompleted: false };

    public Task<bool> ProbeAsync()
    {
        if (!IsProbing)
            running = Ask();

        return running!;
    }

    private async Task<bool> Ask()
    {
        var isOnline = address.Length == 0 || (await web.GetStatus(address, LimitSeconds)).Status is >= 200 and < 400;
        LastResult = isOnline;
        return isOnline;
    }
}
