using RemoteConfig;

namespace Game.Levels;

/// <summary>Which set of upgrade tables this player has.</summary>
public interface IEconomyVariantResolver
{
    string Variant();
}

public static class EconomyVariants
{
    public const string Default = "ECONOMY_DEF";
    public const string A = "ECONOMY_A";

    /// <summary>Without a resolver everybody has the default tables.</summary>
    public static string VariantOrDefault(this IEconomyVariantResolver? resolver) => resolver?.Variant() ?? Default;
}

/// <summary>The server may change its mind at any time, so it is asked each time.</summary>
public sealed class EconomyAbResolver(IRemoteConfig remote) : IEconomyVariantResolver
{
    public string Variant() => remote.GetString("economyAb") == EconomyVariants.A ? EconomyVariants.A : EconomyVariants.Default;
}
