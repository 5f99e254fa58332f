using BrenvicV3;
using Engine.Content;
using Engine.Platform;

namespace Game.Services;

/// <summary>
/// Where the game's servers are, and what outside platforms call its parts. The game works without any: a file "services.json" may name them,
/// in the data folder for one installation, or beside the program for all who got the same package. What is blank is off.
/// </summary>
public sealed record ServiceAddresses
{
    private const string FileName = "services.json";

    /// <summary>Answers a GET with any success while there is a connection. Blank counts as connected.</summary>
    public string ConnectivityProbe { get; init; } = "";

    /// <summary>
    /// Tells the time, at "general/time", and how long events wait for others, at "general/batchConfig"; takes reports of bugs and
    /// crashes, at "general/error-log". Blank, the game trusts this machine's clock, and reports become files.
    /// </summary>
    public string GeneralServer { get; init; } = "";

    /// <summary>Decides remote values and variants, at "config/parameters", and tags of players, at "config/tags".</summary>
    public string RemoteConfigServer { get; init; } = "";

    /// <summary>
    /// Takes analytics events, at "events/production", those of testers at "events/sandbox". It gets an object with "metadata" and a list of
    /// "events", and says { "received": true } once it has them. Until then, or without any address, they wait on this machine. What arrives
    /// twice has the same "session" and "number". Times are those of the player's clock, as is "sentAt", which shows by how much it is wrong.
    /// Events that the server can't take it refuses with 400, 413 or 422. They are left out, once it takes others.
    /// </summary>
    public string EventServer { get; init; } = "";

    /// <summary>
    /// Takes them likewise, while the queue settings of the <see cref="GeneralServer"/> name "GATEWAY" in place of "LB". If one of the two is
    /// blank, the other takes all.
    /// </summary>
    public string EventGateway { get; init; } = "";

    /// <summary>
    /// Answers a GET with the country that it comes from, as in { "country": "DE" }. Each installation asks once. Blank, only the system's own
    /// region is known.
    /// </summary>
    public string CountryLookup { get; init; } = "";

    /// <summary>
    /// Takes a form with the figures of each minute that the remote value "performanceLogger" lets the game measure. Blank, they only become a file.
    /// </summary>
    public string PerformanceLog { get; init; } = "";

    /// <summary>
    /// A folder with packs of further content, each a folder of its own, or the address of such a folder on a web server. What is new there comes
    /// while the game is played, and joins it at the next start.
    /// </summary>
    public string ContentPacks { get; init; } = "";

    /// <summary>
    /// Those of the <see cref="ContentPacks"/> that the game keeps up to date: those of a folder before it starts. Without any, they are all that
    /// a web server has.
    /// </summary>
    public IReadOnlyList<string> ContentPacksAtStart { get; init; } = [];

    /// <summary>
    /// Where players rate the game, such as its page in a store. "{Stars}" in it becomes the number that they tapped. Blank, nobody is asked.
    /// </summary>
    public string RatingPage { get; init; } = "";

    /// <summary>What the network of adverts calls the places that it has some for.</summary>
    public AdUnits AdUnits { get; init; } = new();

    /// <summary>Advertisers hear under this code of each advert that a player has seen after a run.</summary>
    public string InterstitialToken { get; init; } = "";

    /// <summary>Likewise, of each that has earned a reward.</summary>
    public string RewardedToken { get; init; } = "";

    /// <summary>Read once, when the game starts; from then on they are a module of its world.</summary>
    public static ServiceAddresses Load(Application application)
    {
        string[] places = [Path.Combine(application.DataFolder, FileName), Path.Combine(AppContext.BaseDirectory, FileName)];
        if (Array.Find(places, File.Exists) is not { } path)
            return new ServiceAddresses();

        try
        {
            return ContentJson.Read<ServiceAddresses>(new ContentFile(FileName, path));
        }
        catch (Exception exception) when (exception is ContentException or IOException or UnauthorizedAccessException)
        {
            GameLog.Exception(exception, "The addresses of the servers can't be read. The game goes on without servers.");
            return new ServiceAddresses();
        }
    }
}
