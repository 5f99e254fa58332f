using Game.UI;

namespace Game.Economy;

/// <summary>Shows what the player can get, and its price. Whoever presses it wants to have it.</summary>
public interface IPriced
{
    QLButton Button { get; }

    Price Price { set; }
}
