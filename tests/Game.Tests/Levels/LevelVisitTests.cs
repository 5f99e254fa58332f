/*
 * Checks the visit to a chosen level: the game starts there, but the saved place, coins and
 * upgrades of the player's own level must come out unchanged. The main test writes preferences,
 * plays through three levels and reads the file again once the game is closed.
 */
using Engine.Platform.Unattended;
using Engine.Preferences;
using Game.Core;
using Game.Levels;
using Scriptables;

namespace Game.Tests.Levels;

public sealed class LevelVisitTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Whoever_looks_at_another_level_finds_their_own_as_they_left_it()
    {
        // Keys ending in 33 belong to level 3, the player's own; the visit goes to level 2.
        data.Write("preferences.json", """
            { "SpinnerFunnelLevelId": "3", "CurrentLevelID": "3", "IdleVisualLevel": "11", "SoftCurrency33": "500", "CoinFactor33": "3",
              "SlingUpgradeLevel33": "6" }
            """);
        using (var game = new RunningGame(data, level: 2))
        {
            game.RunToIdle();
            Assert.Equal(2, TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
            game.Do(static () => GameEvents.AddGold!(5));

            GoToNext(game);
            // The next level is the player's own, with its 500 coins; the one after has none saved
            // and shows 0.
            Assert.Equal((3, 500), (TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel(), GameEvents.GetMoney!()));

            GoToNext(game);
            Assert.Equal((4, 0), (TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel(), GameEvents.GetMoney!()));
        }

        using var saved = new PreferenceStore(data.PathOf("preferences.json"));
        string[] place = ["SpinnerFunnelLevelId", "CurrentLevelID", "IdleVisualLevel", "SoftCurrency33", "SlingUpgradeLevel33", "HardCurrency"];
        // The place is as before, although the game ended on level 4. Only the 5 gold earned on
        // the visit were added.
        Assert.Equal(["3", "3", "11", "500", "6", "5"], place.Select(key => saved.GetString(key)));
        Assert.False(saved.Has("ReachedMaxLevelID"));
    }

    [Theory]
    [InlineData("3", 3, true)]
    [InlineData("3", 4, false)]
    [InlineData("?", 4, true)]
    public void Where_the_own_place_is_damaged_any_level_may_be_it(string saved, int level, bool isOwn)
    {
        using var preferences = new PreferenceStore();
        // A saved place that is no number cannot rule out any level, so 4 counts as the own one.
        preferences.SetString("SpinnerFunnelLevelId", saved);

        Assert.Equal(isOwn, new LevelVisit(level: 2, preferences).IsOwnLevel(level));
    }

    [Fact]
    public void A_level_that_does_not_exist_is_told()
    {
        using var game = new RunningGame(data, level: 99);

        // The unknown level is reported while the game starts up, not when it is constructed.
        Assert.StartsWith("There is no level 99, but: 1 to", Assert.Throws<UsageException>(game.RunToIdle).Message);
    }

    private static void GoToNext(RunningGame game)
    {
        var isReady = false;
        // Subscribed before the advance, which may raise the event itself.
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(static () => TestGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        game.RunUntil(() => isReady);
    }
}
