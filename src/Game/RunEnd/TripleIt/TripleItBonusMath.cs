namespace UI.Screens.Rewards.TripleItAb;

public static class TripleItBonusMath
{
    private const double Rounding = 0.0001;

    /// <summary>What a multiplier adds to a reward. Those between whole numbers bring the reward to a whole number of coins.</summary>
    public static double ComputeBonus(double baseAmount, double multiplier)
    {
        if (baseAmount <= 0 || multiplier <= 1)
            return 0;

        return Math.Abs(multiplier - Math.Round(multiplier)) < Rounding
            ? (multiplier - 1) * baseAmount
            : Math.Max(0, Math.Round(baseAmount * multiplier, MidpointRounding.AwayFromZero) - baseAmount);
    }
}
