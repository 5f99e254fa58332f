namespace Kestrun.Whirlix;

/// <summary>Physics counts in m/s; every threshold and everything that players read is in km/h.</summary>
public static class Speed
{
    private const float KmhPerMps = 3.6f;

    public static float ToKmh(float mps) => mps * KmhPerMps;

    public static float ToMps(float kmh) => kmh / KmhPerMps;
}
