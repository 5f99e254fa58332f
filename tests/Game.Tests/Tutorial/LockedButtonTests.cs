/*
 * Checks what players are told about features that a level unlocks: the texts that float up from a
 * locked button, and the lists and fallbacks of the conditions behind them. Both tests replace the
 * settings TutorialConditions through ReadAnew, so the game reads them as it would a designer's
 * change. The first then counts frames to follow the texts.
 */
using Engine.UI;
using Game.Core;
using Tutorial.Scriptables;
using Tutorial.UI;

namespace Game.Tests.Tutorial;

public sealed class LockedButtonTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_press_lets_a_text_of_its_own_float_up_within_the_window()
    {
        var pool = game.Open<LockedButtonInfoPool>(ScreenType.Idle);
        var button = LockedButton.Add(pool.Rect, "Locked", "rocket", TutorialType.RaceButton);
        button.Rect.At(0, 600, 144, 144);
        SetLevel(2);

        Press();
        // Gives the first text time to rise, so that the two can be told apart by height.
        game.RunFrames(12);
        SetLevel(5);
        Press();
        game.RunFrames(1);
        var texts = Find();
        // The first text keeps the level that held when it was pressed, although the file says 5
        // by now.
        Assert.Equal(["UNLOCKS AT LEVEL 2", "UNLOCKS AT LEVEL 5"], texts.Select(static text => text.Text));
        Assert.True(texts[0].Rect.WorldCenter.Y > texts[1].Rect.WorldCenter.Y + 5);
        // The button stands at the left edge, where a centred text could stick out. One that is
        // 300 wide needs its centre at 150 or more.
        Assert.All(texts, static text => Assert.True(text.Rect.WorldCenter.X >= text.Rect.Size.X / 2));

        // The first text is now 63 frames old and gone, the second 51 and still there. Twelve more
        // frames bring the second to 63 as well.
        game.RunFrames(50);
        Assert.Single(Find());
        game.RunFrames(12);
        Assert.Empty(Find());

        void SetLevel(int level) => game.ReadAnew("TutorialConditions", $$"""{ "conditionValues": { "raceButton": {{level}} } }""");

        void Press() => game.Do(button.Object.Require<Button>().Click);

        List<Label> Find() =>
            game.World.FindAll<Label>().FindAll(static label => label.Object.IsActive && label.Text.StartsWith("UNLOCKS", StringComparison.Ordinal));
    }
    [Fact]
    public void What_a_level_brings_is_told_in_the_order_of_the_file_without_what_comes_by_itself()
    {
        game.ReadAnew("TutorialConditions", """
            {
              "conditionValues": {
                "dungeonButton": 3, "energySystem": 3, "raceButton": 3, "autoPilotButton": 3, "firstUpgrade": 2, "inventoryInside": 3
              },
              "displayDependencies": { "raceButton": "dungeonButton" }
            }
            """);
        var conditions = TestGame.Service<ITutorialConditions>();
        // Five entries have level 3, but the energy system and the autopilot are left out.
        Assert.Equal([TutorialType.DungeonButton, TutorialType.RaceButton, TutorialType.InventoryInside], conditions.GetTypesUnlockedAt(3));
        Assert.Equal(TutorialType.DungeonButton, conditions.GetDisplayDependency(TutorialType.RaceButton));

        using var log = new LogLines("not found");
        // Each of these three lookups finds no entry, falls back to 0, FirstTuning or null, and
        // logs one line.
        Assert.Equal(0, conditions.GetConditionValue(TutorialType.CompleteCar));
        Assert.Equal(TutorialType.FirstTuning, conditions.GetDisplayDependency(TutorialType.EnergySystem));
        Assert.Null(conditions.GetVisualMapping(TutorialType.EnergySystem));
        Assert.Equal(3, log.All.Count);
    }
}
