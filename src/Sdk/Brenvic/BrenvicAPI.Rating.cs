namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Has the store ask the player for a rating. Nothing happens where no store takes any.</summary>
    public static void ShowRateUsPopUp() => AskForRating().Forget("Asking for a rating");

    private static async Task AskForRating()
    {
        if (Mono?.Platforms.StoreReview is not { } review)
        {
            WriteLine("Nobody is asked for a rating, because no store takes any.");
            return;
        }

        try
        {
            await review.Show();
            WriteLine("The player was asked for a rating.");
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            WriteLine($"The store can't ask for a rating: {exception.Message}");
        }
    }
}
