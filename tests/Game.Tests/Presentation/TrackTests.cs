using Game.Core;
using Game.World;
using Kestrun.AForce;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Presentation;

public sealed class TrackTests
{
    [Fact]
    public void Soft_ground_gives_way_as_its_level_says()
    {
        using var game = new RunningGame(level: 3);
        game.RunToIdle();
        game.ReadAnew("WhirlixSettings/AForceLayerProfileMap", """
            {
              "surfaces": { "dirt": { "digDepth": 0.4 }, "sand": { "digDepth": 0.2 } },
              "levels": { "Level_3": { "dirt": { "digDepth": 0.1 } }, "Level_4": { "dirt": { "digDepth": 0.3 }, "sand": { "enabled": false } } }
            }
            """);
        Assert.Equal((0.1f, 0.2f), Depths());

        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        game.Win();
        game.GoOn();
        game.RunUntil(() => game.World.FindFirst<LevelCourse>()?.Object.Name == "Level_4" && GameEvents.IsIdleScreenFree);

        Assert.Equal((0.3f, null), Depths());
    }

    private static (float? Dirt, float? Sand) Depths()
    {
        var tracks = CurrentWhirlix.Instance.Controller!.Object.GetInChildren<AForceStampEmitter>()!;
        return (tracks.ProfileOn(WhirlixSurfaceType.Dirt)?.DigDepth, tracks.ProfileOn(WhirlixSurfaceType.Sand)?.DigDepth);
    }
}
