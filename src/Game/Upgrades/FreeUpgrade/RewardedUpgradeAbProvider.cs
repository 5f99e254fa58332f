using RemoteConfig;

namespace Game.Upgrades;

/// <summary>How a card offers a level for an advert.</summary>
public enum RewardedUpgradeCtaStyle
{
    /// <summary>On its picture, beside the prices.</summary>
    FreePlusOne = 0,

    /// <summary>In the place of the price in coins.</summary>
    Visual = 1,
}

public interface IRewardedUpgradeAbProvider
{
    string Variant { get; }

    bool IsEnabled { get; }

    RewardedUpgradeCtaStyle CtaStyle { get; }
}

/// <summary>Whether this player is offered levels for adverts, and how. The server may change its mind, so it is asked each time.</summary>
public sealed class RewardedUpgradeAbProvider(IRemoteConfig remote) : IRewardedUpgradeAbProvider
{
    private const string Default = "RWUPGRADE_DEF";
    private const string A = "RWUPGRADE_A";
    private const string B = "RWUPGRADE_B";

    public string Variant => remote.GetString("rwUpgradeAb") switch
    {
        A => A,
        B => B,
        _ => Default,
    };

    public bool IsEnabled => Variant != Default;

    public RewardedUpgradeCtaStyle CtaStyle => Variant == B ? RewardedUpgradeCtaStyle.Visual : RewardedUpgradeCtaStyle.FreePlusOne;
}
