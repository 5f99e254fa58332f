using Engine.Preferences;
using Sdk;

namespace Game.Films;

/// <summary>Which film comes next. They take turns, also from one start of the game to the next.</summary>
internal sealed class FilmProgramme(PreferenceStore preferences)
{
    /// <summary>About 8 seconds each.</summary>
    private static readonly Film[] Rewarded = [new TooHigh(), new Tower(), new Admirer()];

    /// <summary>Also those of 5 seconds, which are too short to earn something.</summary>
    private static readonly Film[] Interstitials = [new PartyHat(), .. Rewarded, new CoinHunt()];

    public static IReadOnlyList<Film> Of(AdvertFormat format) => format == AdvertFormat.Rewarded ? Rewarded : Interstitials;

    public Film Next(AdvertFormat format)
    {
        var (films, key) = (Of(format), $"FilmsSeen{format}");
        var seen = preferences.GetInt(key);
        preferences.SetInt(key, (seen + 1) % films.Count);
        return films[(int)((uint)seen % films.Count)];
    }
}
