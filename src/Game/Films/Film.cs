namespace Game.Films;

/// <summary>
/// A short film without words. A new one is a class in <c>Plots</c> with a line in <see cref="FilmProgramme"/>.
/// </summary>
internal abstract class Film
{
    /// <summary>As the analytics name it.</summary>
    public string Name => GetType().Name;

    public abstract FilmColors Colors { get; }

    /// <summary>The models that it shows besides the whirlix.</summary>
    public abstract IReadOnlyList<string> Models { get; }

    /// <summary>Puts everything in its place and writes the script. The film lasts as long as that.</summary>
    public abstract void Direct(FilmStage stage);
}

/// <summary>What lies behind a film, and the ground on which it plays.</summary>
internal sealed record FilmColors(Color SkyTop, Color SkyBottom, Color Rays, Color Ground, Color Stripe)
{
    public static FilmColors Meadow { get; } = new(
        Color.FromHex("1E7BEA"), Color.FromHex("7FD0FF"), Color.FromHex("FFFFFF"), Color.FromHex("5DBB38"), Color.FromHex("7BCD3F"));

    public static FilmColors Desert { get; } = new(
        Color.FromHex("F0562B"), Color.FromHex("FFC24A"), Color.FromHex("FFF0B8"), Color.FromHex("F0B25E"), Color.FromHex("FFCE82"));

    public static FilmColors Snow { get; } = new(
        Color.FromHex("4A38B8"), Color.FromHex("8FB4FF"), Color.FromHex("E8F2FF"), Color.FromHex("D9E6FF"), Color.FromHex("FFFFFF"));

    public static FilmColors Candy { get; } = new(
        Color.FromHex("C2187A"), Color.FromHex("FF8DB4"), Color.FromHex("FFE3EE"), Color.FromHex("8A5BE0"), Color.FromHex("A277F0"));
}
