namespace Game.Core;

public static class FallbackMath
{
    /// <summary>For counts where 0 or less means that nothing was said. At least 1.</summary>
    public static int PositiveOr(int value, int fallback) => value > 0 ? value : Math.Max(1, fallback);
}
