/*
 * Plays the chest scene frame by frame, raises the game's chest events into it and reads what the
 * chest then shows or sounds like. Each test gets its own scene from the constructor, and Dispose
 * ends it. Tests raise an event, run a counted number of frames and then assert, so the frame
 * counts depend on the length of the animations.
 */
using Engine.Effects;
using Game.Core;
using Game.Tests.Audio;
using QL.Sound;
using SpinnerChest.Idle;

namespace Game.Tests.Chests;

/// <summary>The chest in the scene that shows it without the game.</summary>
public sealed class ChestVisualTests : IDisposable
{
    private readonly TestScene scene = new("chest");
    private readonly Transform chest;

    public ChestVisualTests()
    {
        scene.RunFrames(60);
        chest = scene.World.FindFirst<SpinnerIdleFreeChestVisualController>()!.Transform;
    }

    private float LidDegrees => chest.Find("Lid")!.LocalRotation.ToEuler().X;

    /// <summary>
    /// Searches from the chest's parent, so systems beside the chest count as well as those inside
    /// it.
    /// </summary>
    private int FlyingCoins => chest.Parent!.Object.GetAllInChildren<ParticleSystem>()
        .Where(static system => system.Object.Name is "Coins" or "Rain").Sum(static system => system.Count);

    public void Dispose() => scene.Dispose();

    [Fact]
    public void A_second_after_the_tap_it_stands_open_and_nothing_flies_where_the_reward_appears()
    {
        Assert.Equal(0, LidDegrees, 0.1f);
        Open();

        scene.RunFrames(20);
        Assert.InRange(FlyingCoins, 20, 60);

        scene.RunFrames(46);
        Assert.Equal(0, FlyingCoins);
        Assert.Equal(72, LidDegrees, 0.5f);
        Assert.Equal(0, chest.LocalPosition.Y, 0.01f);
    }

    [Fact]
    public void It_can_be_opened_twice_and_the_next_chest_is_shut()
    {
        Open();
        scene.RunFrames(66);
        Open();
        scene.RunFrames(20);
        Assert.InRange(FlyingCoins, 20, 60);

        // Entering the area must undo an opening that is still running, here 20 frames in, within
        // one frame.
        scene.Do(GameEvents.ChestAreaEntered!);
        scene.RunFrames(1);

        Assert.Equal(0, FlyingCoins);
        Assert.Equal(0, LidDegrees, 0.1f);
    }

    [Fact]
    public void It_is_heard_whenever_it_comes_down()
    {
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        Open();
        scene.Do(GameEvents.ChestAreaEntered!);
        List<float> heights = [];
        List<int> heard = [];
        for (var frame = 0; frame < 200; frame++)
        {
            // Cleared before each frame, so a sound found afterwards belongs to this frame and its
            // index fits heights.
            sounds.Played.Clear();
            scene.RunFrames(1);
            heights.Add(chest.LocalPosition.Y);
            if (sounds.Played.Any(static sound => sound.Preset == SoundPresetId.ChestLand))
                heard.Add(frame);
        }

        // It comes, bounces, and rattles with two hops.
        Assert.Equal(4, heard.Count);
        Assert.All(heard, frame => Assert.InRange(heights[frame], 0, 0.04f));
        // Three frames earlier the chest was at least 0.04 up, which tells a landing from a chest
        // at rest.
        Assert.All(heard, frame => Assert.InRange(heights[frame - 3], 0.04f, 1));
    }

    private void Open() => scene.Do(GameEvents.ChestOpening!);
}
