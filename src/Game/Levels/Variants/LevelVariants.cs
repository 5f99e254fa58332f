using RemoteConfig;

namespace Game.Levels;

/// <summary>
/// The player's variants of the A/B tests that change whole levels. A level keeps those with which it began, whatever the server says meanwhile:
/// its landscape, its goals and the progress on it belong together.
/// </summary>
public sealed class LevelVariants
{
    private readonly IRemoteConfig remote;

    public LevelVariants(IRemoteConfig remote)
    {
        this.remote = remote;
        Renew();
    }

    /// <summary>Of "levelAb".</summary>
    public string Landscapes { get; private set; } = "";

    /// <summary>Of "spinnerAb".</summary>
    public string Parts { get; private set; } = "";

    /// <summary>The player leaves the level.</summary>
    public void Renew() => (Landscapes, Parts) = (remote.GetString("levelAb"), remote.GetString("spinnerAb"));
}
