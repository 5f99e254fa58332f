using RemoteConfig;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>Which form of the offer an A/B test gives to this player.</summary>
public interface ITripleItVariantSource
{
    string Variant { get; }
}

public sealed class TripleItVariantResolver(IRemoteConfig remote) : ITripleItVariantSource
{
    public const string Bar = "TRIPLEIT_A";
    public const string X6 = "TRIPLEIT_B";

    public string Variant => remote.GetString("tripleItAb") is (Bar or X6) and var variant ? variant : "TRIPLEIT_DEF";
}

/// <summary>Players get sixfold coins only once until they start the game again.</summary>
public interface ITripleItX6SessionTracker
{
    bool WasX6Used { get; }

    void MarkX6Used();
}

public sealed class TripleItX6SessionTracker : ITripleItX6SessionTracker
{
    public bool WasX6Used { get; private set; }

    public void MarkX6Used() => WasX6Used = true;
}

public sealed class TripleItOfferKindSelector(ITripleItVariantSource variants, ITripleItX6SessionTracker x6)
{
    public TripleItOfferKind SelectOfferKind() => variants.Variant switch
    {
        TripleItVariantResolver.Bar => TripleItOfferKind.MultiplierBar,
        TripleItVariantResolver.X6 when !x6.WasX6Used => TripleItOfferKind.X6,
        _ => TripleItOfferKind.Classic,
    };
}
