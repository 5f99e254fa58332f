/*
 * Builds sets of answers by path, each of which can be handed to a LoopbackServer as its Answers.
 * Sound gives a believable set, and Lies holds sets that are empty, extreme, of the wrong shape or
 * not JSON at all. Both go through With, so each set knows the same six paths and differs only in
 * the bodies. The static properties are filled from top to bottom: Lies reads LongWord and,
 * through AllValues, NumbersAndVariants, so it has to stay below them. The sets in Lies are built
 * once and shared, so a test that changes one changes it for later readers too.
 */
using System.Text.Json;

namespace Tests;

/// <summary>What the maker's back end says, for a <see cref="LoopbackServer"/>.</summary>
public static class MakerAnswers
{
    /// <summary>
    /// The server looks these up by the exact path of the request, without its query. A key that
    /// differs even in case leaves the request without an answer, not with a 404.
    /// </summary>
    private const string Time = "/general/time";
    private const string QueueSettings = "/general/batchConfig";
    private const string BugReports = "/general/error-log";
    private const string RemoteValues = "/config/parameters";
    private const string Tags = "/config/tags";
    private const string Events = "/events/production";

    /// <summary>
    /// Not JSON, since it departs from "null" at the second letter, and far shorter than the body
    /// of ServerMood.Huge.
    /// </summary>
    private static string LongWord { get; } = new('n', 100_000);

    /// <summary>
    /// AllValues gives each of these keys the same value. A name listed twice would make
    /// ToDictionary throw, and with it the first use of this class.
    /// </summary>
    private static string[] NumbersAndVariants { get; } =
    [
        "adInterval", "rwAdDurationTime", "idleChestCooldownMinutes", "stopScreenInterstitialMinLevel1UpgradeTotal",
        "economyAb", "levelAb", "spinnerAb",
        "movementAb", "railAb", "energyAb", "tripleItAb", "rwUpgradeAb", "adIntervalAb", "experiment_name",
    ];

    /// <summary>Lies that a server may tell all at once, by what they are about.</summary>
    public static IReadOnlyDictionary<string, Dictionary<string, string?>> Lies { get; } = new Dictionary<string, Dictionary<string, string?>>
    {
        ["nothing"] = With("null", "null", "null"),
        ["null everywhere"] = With(
            """{"timestamp": null}""",
            """{"initializationParameters": {"queueSize": null, "windowTime": null, "baseAPI": null, "playtimeInterval": null}}""",
            """{"message": null, "config": {"economyAb": null, "adInterval": null, "experiment_name": null}, "experiments": [null]}"""),
        ["zero"] = With(
            """{"timestamp": 0}""",
            """{"initializationParameters": {"queueSize": 0, "windowTime": 0, "baseAPI": "", "playtimeInterval": 0}}""",
            AllValues("0")),
        ["below zero"] = With(
            """{"timestamp": -9223372036854775808}""",
            """{"initializationParameters": {"queueSize": -1, "windowTime": -1, "baseAPI": "-1", "playtimeInterval": -1}}""",
            AllValues("-1")),
        ["far too much"] = With(
            """{"timestamp": 32503680000000}""",
            """{"initializationParameters": {"queueSize": 2000000000, "windowTime": 2000000000, "baseAPI": "LB", "playtimeInterval": 2000000000}}""",
            AllValues("1e300")),
        ["no numbers"] = With(
            """{"timestamp": "NaN"}""",
            """{"initializationParameters": {"queueSize": "many", "windowTime": 1e300, "baseAPI": [], "playtimeInterval": {}}}""",
            AllValues("NaN")),
        ["lists"] = With("[]", "[]",
            """{"config": {"economyAb": ["ECONOMY_A"], "adInterval": {"seconds": 90}}, "experiments": {"experiment_key": "economyAb"}}"""),
        ["unknown names"] = With(
            """{"time": 1}""",
            """{"parameters": {}}""",
            """{"config": {"economyAb": "ECONOMY_Z", "levelAb": "LEVEL_Z","""
            + """ "experiment_name_2": "nowhere", "experiment_name_3": "nowhere"}, "experiments": [{"experiment_key": "gravityAb"}]}"""),
        ["a long word"] = With(LongWord, LongWord, LongWord),
        ["thousands of values"] = With(
            """{"timestamp": 1}""",
            "{}",
            JsonSerializer.Serialize(new { config = Enumerable.Range(0, 20_000).ToDictionary(static i => $"key{i}", static i => "value") })),
    };

    /// <summary>
    /// A new set for each call, so a test may change its own. The time is that of TestDay: without
    /// DAY it is 1904385600000, noon UTC in milliseconds.
    /// </summary>
    public static Dictionary<string, string?> Sound() => With(
        $$"""{"timestamp": {{new DateTimeOffset(TestDay.Noon).ToUnixTimeMilliseconds()}}}""",
        """{"initializationParameters": {"queueSize": 10, "windowTime": 90, "baseAPI": "LB", "playtimeInterval": 60}}""",
        """{"message": "ok", "config": {"adInterval": "90", "economyAb": "ECONOMY_A"},"""
        + """ "experiments": [{"experiment_key": "economyAb", "experiment_variant": "ECONOMY_A"}]}""",
        """{"received": true}""");

    /// <summary>
    /// Tags and bug reports get the same sound answer in every set, even among the lies.
    /// </summary>
    private static Dictionary<string, string?> With(string time, string queueSettings, string remoteValues, string events = "{}") => new()
    {
        [Time] = time,
        [QueueSettings] = queueSettings,
        [RemoteValues] = remoteValues,
        [Tags] = """{"tags": {"value": "high"}}""",
        [BugReports] = "{}",
        [Events] = events,
    };

    /// <summary>
    /// Values are written as JSON strings, so AllValues("NaN") yields
    /// {"config":{"adInterval":"NaN", ...}}, which still parses as JSON although a bare NaN would
    /// not.
    /// </summary>
    private static string AllValues(string value) =>
        JsonSerializer.Serialize(new { config = NumbersAndVariants.ToDictionary(static name => name, _ => value) });
}
