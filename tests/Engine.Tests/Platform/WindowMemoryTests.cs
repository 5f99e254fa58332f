/*
 * Checks which window size is remembered and when a stored one is refused, by driving WindowMemory
 * over a PreferenceStore made without a path and reading the answer from Size.
 */
using Engine.Platform.Desktop;
using Engine.Preferences;

namespace Engine.Tests.Platform;

public sealed class WindowMemoryTests
{
    [Theory]
    // Shrunk for a small display, where the player left it so, also after it was on one with other scaling.
    [InlineData(432, 768, 432, 768, 600, 900)]
    [InlineData(374, 665, 374, 666, 600, 900)]
    [InlineData(432, 768, 400, 768, 400, 768)]
    [InlineData(600, 900, 540, 960, 540, 960)]
    public void Only_a_size_that_the_player_has_changed_replaces_the_chosen_one(
        int firstWidth, int firstHeight, int width, int height, int keptWidth, int keptHeight)
    {
        using var preferences = new PreferenceStore();
        var memory = new WindowMemory(preferences);
        Assert.Null(memory.Size);
        memory.KeepSize(first: (540, 960), last: (600, 900));

        // The second row ends one pixel higher than it began, 666 after 665, and 600 x 900 stays;
        // the third ends 32 pixels narrower and replaces it.
        memory.KeepSize((firstWidth, firstHeight), (width, height));

        Assert.Equal((keptWidth, keptHeight), memory.Size);
    }

    [Theory]
    [InlineData(100_000, 100_000)]
    [InlineData(540, int.MaxValue)]
    [InlineData(-540, 960)]
    public void A_size_that_no_window_can_have_counts_as_none(int width, int height)
    {
        using var preferences = new PreferenceStore();
        // These keys must match the ones WindowMemory reads, or Size would be null for good
        // numbers too.
        preferences.SetInt("WindowWidth", width);
        preferences.SetInt("WindowHeight", height);

        Assert.Null(new WindowMemory(preferences).Size);
    }
}
