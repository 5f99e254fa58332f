namespace UI.Screens.Rewards.TripleItAb;

/// <summary>Quests that count adverts which multiply rewards.</summary>
public interface ITripleItQuests
{
    /// <summary>The next one would bring the player further.</summary>
    bool HasUseForAdvert { get; }
}
