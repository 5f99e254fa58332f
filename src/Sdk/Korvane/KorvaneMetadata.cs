/*
 * Gathers the facts that describe an installation and hands them to LocalAnalytics as one complete
 * set, which queues in order among the events. Tell builds that set; the setters and the country
 * lookup first store what is new and then call it. Countries are kept in the preferences and
 * outlast the session, while the groups live in fields and begin as "unassigned" each time.
 */
using Engine.Preferences;
using Sdk;

namespace KorvaneSDK;

/// <summary>What is known of an installation. Whenever more is known, it belongs to all events that follow.</summary>
internal sealed class KorvaneMetadata(LocalAnalytics events, Installation installation)
{
    private const double LookupLimitSeconds = 10;
    private const string Unassigned = "unassigned";
    private const string CountryKey = "CountryIs";
    private const string MediationCountryKey = "MediationCountry";

    private readonly PreferenceStore memory = installation.Memory;
    private string firstGroup = Unassigned;
    private string secondGroup = Unassigned;

    /// <summary>Where the network of adverts sees this player. Empty while it hasn't told.</summary>
    public string MediationCountry => memory.GetString(MediationCountryKey);

    /// <summary>Asks once for an installation in which country others see it, such as "DE".</summary>
    /// <param name="lookup">Null for nobody to ask.</param>
    public async Task FindCountry(MakerServer? lookup)
    {
        // Only a readable answer is stored, so after a failed lookup the key is still missing and
        // the next call asks again.
        if (lookup is not { IsSet: true } || memory.Has(CountryKey))
            return;

        var answer = await lookup.Get("", LookupLimitSeconds);
        if (answer.IsSuccess && ServerAnswers.ReadCountry(answer.Body) is { } country)
            Keep(CountryKey, country);
    }

    public void SetMediationCountry(string country) => Keep(MediationCountryKey, country);

    /// <summary>
    /// Replaces both groups: null or empty for one sets it back to "unassigned".
    /// </summary>
    public void SetAbGroups(string? first, string? second)
    {
        (firstGroup, secondGroup) = (OrUnassigned(first), OrUnassigned(second));
        Tell();
    }

    public void Tell()
    {
        // A new dictionary for each call, because the background thread reads it later and it may
        // not change once handed over.
        var known = new Dictionary<string, string>
        {
            ["deviceId"] = installation.Id,
            ["os"] = installation.System.OperatingSystem,
            ["deviceModel"] = installation.System.DeviceModel,
            ["isFirstBoot"] = installation.IsFirstSession.ToString(),
            ["appIdentifier"] = installation.AppName,
            ["currentBootBuildNumber"] = installation.Version,
            ["korvaneFirstBootBuildNumber"] = installation.FirstVersion,
            ["UserExistedBeforeSDK"] = installation.UserExistedBeforeSDK,
            ["countryCode"] = installation.System.Region,
            ["abgroup"] = firstGroup,
            ["abgroup_02"] = secondGroup,
        };
        AddKept("countryCode-countryIs", CountryKey);
        AddKept("countrycode-mediation", MediationCountryKey);
        events.SetMetadata(known);

        void AddKept(string name, string key)
        {
            if (memory.GetString(key) is { Length: > 0 } value)
                known[name] = value;
        }
    }

    private static string OrUnassigned(string? group) => string.IsNullOrEmpty(group) ? Unassigned : group;

    private void Keep(string key, string value)
    {
        // With "DE" kept, "" and "DE" both end here: the known country stays, and no repeated
        // metadata are queued. "FR" would replace it.
        if (value.Length == 0 || memory.GetString(key) == value)
            return;

        // Must come before Tell, which reads the countries back from the preferences.
        memory.SetString(key, value);
        Tell();
    }
}
