namespace Boosters;

/// <summary>What multiplies earnings for a while. The names are those of saved countdowns: never rename.</summary>
public enum BoostType
{
    None = 0,
    ProfitX2 = 1,
    ProfitX5 = 2,
    ForeverX2 = 3,
    IncomeBoost = 4,
    ClubBoost = 5,
    GeneratorBoost = 6,
}
