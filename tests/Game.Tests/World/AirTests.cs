using Engine.Effects;
using Environment.Props;
using Game.Tests.Quality;
using Utilities;

namespace Game.Tests.World;

public sealed class AirTests
{
    [Fact]
    public void The_air_clears_and_fills_as_soon_as_the_player_chooses_another_quality()
    {
        using var world = new GameWorld();
        var quality = TestQuality.AddTo(world);
        var air = new SceneObject("Air", world.Scenes.Create("Level"));
        air.Add(new LevelAir(new AirLook { Layers = [new AirLayer()] }));

        foreach (var (tier, isFull) in new[] { (QualityLevel.Low, false), (QualityLevel.Medium, true), (QualityLevel.Low, false) })
        {
            quality.SetUserTierOverride(tier);
            world.Frame(0.02);
            Assert.Equal(isFull, air.Require<ParticleVeil>().Enabled);
        }
    }
}
