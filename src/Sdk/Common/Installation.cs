using System.Runtime.InteropServices;
using Engine.Platform;
using Engine.Preferences;

namespace Sdk;

/// <summary>This copy of the game. Its random id says nothing about the machine or the player.</summary>
public sealed class Installation : IDisposable
{
    private const string IdKey = "InstallationId";
    private const string FirstVersionKey = "FirstVersion";
    private const string ExistedBeforeKey = "UserExistedBeforeSDK";
    private const string SessionCountKey = "SessionCount";
    private const string ProductionKey = "BrenvicEnvironment";

    /// <summary>Nobody starts the game so often.</summary>
    private const int MostSessions = 1_000_000;

    /// <summary>A damaged count goes on from here. From 0, servers would take new events for those of earlier sessions.</summary>
    private const int SessionsAfterDamage = 100_000;

    /// <param name="existedBefore">Whether somebody played here before the game had these services. Only the first start asks.</param>
    public Installation(Application application, SystemInfo system, bool existedBefore = false)
    {
        (AppName, Version, System) = (application.Name, application.Version, system);
        // The player's progress is written after it, and the system may not give the program long for both.
        Memory = new PreferenceStore(Path.Combine(application.DataFolder, "installation.json")) { IsWorthWaiting = false };
        if (Memory.GetString(IdKey).Length == 0)
        {
            Memory.SetString(IdKey, Guid.NewGuid().ToString("N"));
            Memory.SetString(FirstVersionKey, Version);
            Memory.SetString(ExistedBeforeKey, existedBefore.ToString());
        }

        Id = Memory.GetString(IdKey);
        FirstVersion = Memory.GetString(FirstVersionKey);
        UserExistedBeforeSDK = Memory.GetString(ExistedBeforeKey, "NotDefined");
        SessionCount = (Memory.GetInt(SessionCountKey) is >= 0 and < MostSessions and var count ? count : SessionsAfterDamage) + 1;
        Memory.SetInt(SessionCountKey, SessionCount);
        IsSandbox = Memory.GetInt(ProductionKey, application.IsDebugging ? 0 : 1) == 0;
        // A game that is killed at once must not count this session a second time: servers know events by its number.
        Memory.WriteNow();
    }

    /// <summary>What the services keep. Unlike preferences it stays when the player begins anew.</summary>
    public PreferenceStore Memory { get; }

    public string Id { get; }

    public string AppName { get; }

    public string Version { get; }

    /// <summary>The version that this player began with.</summary>
    public string FirstVersion { get; }

    /// <summary>"True" or "False", as the first start found it, or "NotDefined" where that didn't ask yet.</summary>
    public string UserExistedBeforeSDK { get; }

    /// <summary>Starts of the game, this one included.</summary>
    public int SessionCount { get; }

    public bool IsFirstSession => SessionCount == 1;

    /// <summary>
    /// Events of developers and testers stay apart from those of players. A start with <c>--debug</c> is one of theirs, unless they chose otherwise.
    /// </summary>
    public bool IsSandbox { get; }

    public string Environment => IsSandbox ? "Sandbox" : "Production";

    public SystemInfo System { get; }

    /// <summary>Counts from the next start on.</summary>
    public void UseSandbox(bool use) => Memory.SetInt(ProductionKey, use ? 0 : 1);

    /// <summary>In a text that may be passed on.</summary>
    /// <param name="idfa">By which advertisers know this machine.</param>
    public string Describe(string idfa) => PersonalNames.Hide(
        $"\n --- Additional Informations ---Platform: {System.DeviceType} OSVersion: {System.OperatingSystem} ---DeviceID: {Id}"
        + $" ---AppVersion: {Version} ---EngineVersion: {RuntimeInformation.FrameworkDescription} ---IDFA: {idfa}"
        + $" ---Country: {CultureInfo.CurrentCulture.Name} ProductName: {AppName} ---");

    public void Dispose() => Memory.Dispose();
}
