/*
 * Paints and erases grass with the brush of the debug overlay and compares the number of plants in
 * one tile with what the level file yields when it is read anew. The test works on a copy of the
 * file in a folder of its own. It then makes the file unreadable and read-only in turn, and checks
 * that the brush leaves it as it is and catches up once it can write.
 */
using System.Numerics;
using Engine.Content;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Game.Debug.Tools.Painting;
using Game.World;
using TheOrvanel;
using UI.Screens;

namespace Game.Tests.Debug.Tools.Painting;

[OwnContent]
public sealed class GrassBrushTests
{
    /// <summary>In pixels from the upper left corner of a window of 540 x 960.</summary>
    private static readonly (Vector2 Paint, Vector2 Erase) Buttons = (new(106, 116), new(184, 116));

    [Fact]
    public void What_is_painted_grows_at_once_and_is_in_the_file_as_soon_as_that_can_be_written()
    {
        // Declared before the game and so disposed after it, as the game reads and writes in this
        // folder.
        using var folder = new TestFolder();
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        var index = game.World.Get<ContentStore>().Index;
        var file = index.Get("levels/Level_1.json");
        var before = File.ReadAllText(file.Path);
        // The copy takes the place of the shipped file in the index, so the strokes below don't
        // end up in the real level.
        index.LeaveOut(file);
        index.Add(folder.Write(file.Name, before));
        var meadow = CountPlants();
        game.Do(() => DebugOverlay.Toggle<GrassBrushDebugOverlay>(game.World));
        game.RunFrames(3);

        Use(Buttons.Paint, new Vector2(470, 560));
        var painted = CountPlants();
        Assert.NotEqual(meadow, painted);
        // The count must survive a reload, which shows that the stroke went into the file and not
        // just into the meadow.
        ReadAnew();
        Assert.Equal(painted, CountPlants());

        Use(Buttons.Erase, new Vector2(470, 560));
        // Erasing at the same place must undo the stroke completely, both in the plants and in the
        // strokes of the file.
        Assert.Equal(meadow, CountPlants());
        Assert.Equal(CountStrokes(before), CountStrokes(folder.Read(file.Name)));

        // Somebody is still writing there.
        folder.Write(file.Name, before + "}");
        // With a brace too many the file is no valid JSON. The brush must not write over
        // half-finished work, and says so with a note.
        Use(Buttons.Paint, new Vector2(470, 560));
        Assert.Equal(before + "}", folder.Read(file.Name));
        Assert.True(DebugOverlay.IsShown<DebugNote>(game.World));
        folder.Write(file.Name, before);
        // Somebody has locked it.
        File.SetAttributes(folder.PathOf(file.Name), FileAttributes.ReadOnly);
        Use(Buttons.Paint, new Vector2(470, 580));
        Assert.Equal(before, folder.Read(file.Name));
        File.SetAttributes(folder.PathOf(file.Name), FileAttributes.Normal);
        // The file can be written again. The meadow may still show strokes that were held back, so
        // the counts agree after the reload only if the file has caught up with them.
        Use(Buttons.Paint, new Vector2(470, 600));
        painted = CountPlants();
        ReadAnew();
        Assert.Equal(painted, CountPlants());

        // Each leads from one place to another. Comments may say so, too.
        static int CountStrokes(string level) => level.Split(" to ").Length;

        // Where runs begin; it depends on what was done before how many tiles follow.
        int CountPlants() => game.World.FindAll<GrassSystem>().Single(static tile => tile.Object.Name == "terrain_0_256").TotalInstanceCount;

        void Use(Vector2 button, Vector2 place)
        {
            // The button counts from the top and is turned over for the tap: 960 - 116 = 844. The
            // place of the stroke is passed on as it is.
            game.Tap(button with { Y = 960 - button.Y });
            game.Drag(place, new Vector2(20, -20), frames: 3);
        }

        void ReadAnew()
        {
            var old = game.World.FindFirst<LevelCourse>();
            game.Do(TestGame.Service<FileReloader>().ReadAnew);
            game.RunUntil(() => game.World.FindFirst<LevelCourse>() is { } level && level != old);
            game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        }
    }
}
