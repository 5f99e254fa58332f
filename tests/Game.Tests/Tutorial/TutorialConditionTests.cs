/*
 * Checks the tutorial conditions on an object filled by hand, without a game or a settings file.
 */
using Game.Core;
using global::Tutorial.Scriptables;

namespace Game.Tests.Tutorial;

public sealed class TutorialConditionTests
{
    [Fact]
    public void Features_of_a_level_are_listed_but_for_those_with_an_introduction_of_their_own()
    {
        var conditions = new TutorialConditionDataSO
        {
            ConditionValues = new Dictionary<TutorialType, int>
            {
                [TutorialType.RaceButton] = 3, [TutorialType.EnergySystem] = 3, [TutorialType.DungeonButton] = 4, [TutorialType.SevenDayChallenge] = 3,
            },
        };

        // EnergySystem has level 3 too but is left out, and DungeonButton belongs to level 4.
        Assert.Equal([TutorialType.RaceButton, TutorialType.SevenDayChallenge], conditions.GetTypesUnlockedAt(3));
        // A type without an entry gives 0 rather than an exception.
        Assert.Equal((4, 0), (conditions.GetConditionValue(TutorialType.DungeonButton), conditions.GetConditionValue(TutorialType.CompleteCar)));
        Assert.Null(conditions.GetVisualMapping(TutorialType.CompleteCar));
    }
}
