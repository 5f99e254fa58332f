namespace Sdk;

/// <summary>The store's dialog in which players rate the game.</summary>
public interface IStoreReview
{
    /// <summary>Ends when the player has left the dialog. What they gave stays with the store.</summary>
    Task Show();
}
