namespace Game.Levels;

/// <summary>How players go through a sequence of levels. Slots count from 1, and after the last comes the first.</summary>
public static class FunnelSlotMath
{
    public static int Clamp(int slot, int count) => Math.Clamp(slot, 1, Math.Max(1, count));

    public static int Next(int slot, int count) => Clamp(slot, count) is var current && current < count ? current + 1 : 1;

    /// <summary>Also from beyond the last, where a sequence has become shorter.</summary>
    public static int Previous(int slot, int count) => slot > 1 ? slot - 1 : Math.Max(1, count);
}
