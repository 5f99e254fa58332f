/*
 * Sets the network's parameters and registers the methods for developers, then waits for the
 * network to start. After that it passes on the country, offers the debugger and schedules the
 * first load of each format that wants one. The loads go through the same public methods that the
 * game calls.
 */
using Engine.Platform;
using Sdk;

namespace BrenvicV3;

/// <summary>Tells the network of adverts how to work and, once it has started, has the first ones loaded.</summary>
internal sealed class MediationInitializer(BrenvicMono services)
{
    private const string DebuggerKey = "MediationDebugEnabled";

    private readonly IMediation network = services.Platforms.Mediation;
    private readonly AdSettings settings = services.Configuration.AdSettings;

    /// <summary>The network's own window for developers opens with the game.</summary>
    private bool IsMediationDebuggerOn
    {
        get => services.Installation.Memory.GetInt(DebuggerKey) != 0;
        set => services.Installation.Memory.SetInt(DebuggerKey, value ? 1 : 0);
    }

    /// <summary>Call it before the network starts.</summary>
    public async Task Run(Task networkStart)
    {
        // All up to the await runs inside the call itself, so the parameters are set by the time
        // Run returns its task. If the start fails, nothing after the await happens.
        SetParameters(services.AdUnits);
        AddRejection("InterHighCPM", services.Adverts.Interstitial.Units);
        AddRejection("RewardedHighCPM", services.Adverts.Rewarded.Units);
        await networkStart;
        services.Platforms.Korvane.SetMediationCountry(network.Country);
        OfferDebugger();
        LoadAfter(settings.Banner, static () => BrenvicAPI.LoadBanner());
        LoadAfter(settings.Interstitial, BrenvicAPI.LoadInterstitialAd);
        LoadAfter(settings.Rewarded, BrenvicAPI.LoadRewardedAd);
    }

    private void SetParameters(AdUnits units)
    {
        network.SetParameter("user_id", services.Installation.Id);
        Set("disable_all_logs", (!services.IsDevMode).ToString());
        if (!settings.UseBackfillFeature)
            return;

        string[] all = [units.Interstitial, units.InterstitialBackfill, units.Rewarded, units.RewardedBackfill];
        Set("disable_b2b_ad_unit_ids", string.Join(',', all));
        // The services ask again by themselves, and not always for the same one.
        foreach (var unit in all)
            Set("disable_auto_retries", "true", unit);

        void Set(string name, string value, string? unit = null)
        {
            network.SetParameter(name, value, unit);
            BrenvicAPI.WriteLine($"{name} is {value} for {unit ?? "all adverts"}.");
        }
    }

    private void AddRejection(string name, CPMController units)
    {
        // While this is set and the state is High, Load reports a missing fill without asking the
        // network. That switches the units to Backfill, and the retry three seconds later uses the
        // backfill key.
        AddMethod($"Reject {name}", () => units.RejectFill = true);
        AddMethod($"Accept {name}", () => units.RejectFill = false);
    }

    private void OfferDebugger()
    {
        // Read once, so Toggle stores the opposite of what this session began with, however often
        // it runs. The new value is read at the next start, which is why the game quits.
        var isOn = IsMediationDebuggerOn;
        AddMethod($"{(isOn ? "Disable" : "Enable")} Mediation Debugger", Toggle, DebugMethod.EndsGame);
        if (isOn)
            network.ShowDebugger();

        void Toggle()
        {
            IsMediationDebuggerOn = !isOn;
            services.World.Get<Application>().Quit();
        }
    }

    private void AddMethod(string name, Action run, string? warning = null) =>
        services.Debug.Add(new DebugMethod(name, "Brenvic", run) { Warning = warning });

    private void LoadAfter(AutoAdLoad when, Action load)
    {
        // A format without this flag gets no first load here and waits until somebody asks.
        if (when.LoadAtStart)
            Load().Forget("Loading the first advert");

        async Task Load()
        {
            // The delay counts from the network's start, not the game's, since Run gets here only
            // after it. Run doesn't wait for it, so the formats' delays run side by side, and
            // destroying the services cancels a load still pending.
            await services.World.Tasks.Delay(when.LoadAtStartDelay, ClockKind.Real, services.DestroyToken);
            load();
        }
    }
}
