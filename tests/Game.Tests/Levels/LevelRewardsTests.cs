/*
 * Claims a reward in one test game and looks for it in a second on the same temporary folder, then
 * switches to level 2 to see that the claim belongs to level 1 alone.
 */
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Levels;

/// <summary>
/// xUnit does not run tests of one collection in parallel, which matters for TestGame's static
/// services.
/// </summary>
[Collection("Static game state")]
public sealed class LevelRewardsTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void A_reward_is_claimed_for_its_level_alone_and_for_good()
    {
        // Disposed before the second game opens the folder.
        using (new TestScreens(data))
            TestGame.Service<LevelRewardsSO>().ClaimCurrentReward();

        using var game = new TestScreens(data);
        var rewards = TestGame.Service<LevelRewardsSO>();
        Assert.True(rewards.IsCurrentRewardClaimed);

        var levels = TestGame.Service<ILevelDatabaseProvider>();
        levels.ApplyCurrentLevelData(levels.FindLevelData(2));
        Assert.False(rewards.IsCurrentRewardClaimed);
        var shown = TestGame.Service<IReadOnlyList<ParameterAsset>>().Single(static asset => asset.Name == "carID");
        Assert.Equal("2", shown.Instance.GetAsString());
    }
}
