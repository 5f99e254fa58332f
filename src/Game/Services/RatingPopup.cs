using Sdk;

namespace Game.Services;

/// <summary>Asks for a rating in a popup of the game, since stores for the desktop have no dialog for that.</summary>
internal sealed class RatingPopup(GameWorld world) : IStoreReview
{
    public async Task Show()
    {
        GameEvents.OpenScreen.Raise(ScreenType.Rating);
        await world.Tasks.Until(static () => GameEvents.IsScreenOpen?.Invoke(ScreenType.Rating) != true);
    }
}
