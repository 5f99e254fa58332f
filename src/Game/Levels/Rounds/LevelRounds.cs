using Scriptables;

namespace Game.Levels;

/// <summary>How often the player has come through all levels, and what that changes.</summary>
public sealed class LevelRounds(RoundSettings settings, ISpinnerFunnelService funnel, IIdleVisualLevelCounter shown)
{
    /// <summary>A damaged number tells of more rounds than anybody plays. Behind some more zeros no coin could be counted any longer.</summary>
    private const double MostCoinFactor = 1e60;

    /// <summary>From 1.</summary>
    public int Number => NumberOf(shown.Current, funnel.GetCurrentFunnelLevel(), funnel.GetFunnelLevelCount());

    /// <summary>Null in the first round, and in all when the levels only begin again.</summary>
    public LevelRound? Current => settings.Find(Number);

    public double CoinFactor => Current is null ? 1 : Math.Min(Math.Pow(settings.CoinFactor, Number - 1), MostCoinFactor);

    public double PriceFactor => Current?.PriceFactors.Skip(funnel.GetCurrentFunnelLevel() - 1).FirstOrDefault(1) ?? 1;

    public int CarRating => Current is null ? 0 : settings.CarRating * (Number - 1);

    public string? SpinnerPartsProfile =>
        Current is null ? null : settings.SpinnerPartsProfiles.ElementAtOrDefault(funnel.GetCurrentFunnelLevel() - 1);

    public float ExtraPower => Current?.ExtraPower ?? 0;

    /// <summary>
    /// The number that players read never begins again, so it tells by how much they are ahead of the level that they play. It is rounded, since
    /// packs and tests change how many levels there are, and nobody shall fall back to an earlier round for that.
    /// </summary>
    public static int NumberOf(int shownLevel, int playedLevel, int levels) =>
        1 + (int)Math.Round((double)Math.Max(0, shownLevel - playedLevel) / Math.Max(1, levels), MidpointRounding.AwayFromZero);
}

public static class RoundSearch
{
    /// <param name="number">From 1, which is the round that needs no settings.</param>
    public static LevelRound? Find(this RoundSettings settings, int number)
    {
        if (number < 2 || settings.Rounds.Count == 0)
            return null;

        var round = settings.Rounds[(number - 2) % settings.Rounds.Count];
        return number - 2 < settings.Rounds.Count ? round : round with { Promise = settings.PromiseAgain };
    }
}
