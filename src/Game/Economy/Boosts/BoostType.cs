namespace Boosters;

/// <summary>
/// What multiplies earnings for a while. The names are those of saved countdowns: never rename.
/// So far players can get <see cref="ProfitX2"/>, <see cref="ProfitX5"/> and <see cref="IncomeBoost"/>.
/// </summary>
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
