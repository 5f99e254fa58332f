/*
 * Checks two sources of friction by calling their calculators directly, without a course: the one
 * from upgrade level and surface, and the extra one that brings a slowing run to its end.
 */
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Whirlix;

public sealed class FrictionTests
{
    private readonly FrictionSettingsSO friction = new() { ByLevel = [0.4f, 0.3f] };
    private readonly WhirlixSurfacePhysicsCatalogSO surfaces = new()
    {
        FrictionMultipliers = new Dictionary<WhirlixSurfaceType, float> { [WhirlixSurfaceType.Ice] = 0.5f },
    };

    /// <summary>
    /// Levels count from 1 and are held within the table: 0 reads the first entry, 9 the last. Ice
    /// at level 9 gives 0.3 * 0.5 = 0.15; Asphalt has no multiplier and keeps the full value.
    /// </summary>
    [Theory]
    [InlineData(0, WhirlixSurfaceType.Asphalt, 0.4f)]
    [InlineData(1, WhirlixSurfaceType.Ice, 0.2f)]
    [InlineData(2, WhirlixSurfaceType.Asphalt, 0.3f)]
    [InlineData(9, WhirlixSurfaceType.Ice, 0.15f)]
    public void Upgrades_and_surfaces_decide_the_friction(int level, WhirlixSurfaceType type, float expected) =>
        Assert.Equal(expected, new WhirlixTerrainDynamicFrictionResolver(friction, surfaces).Resolve(level, type).Dynamic, 1e-5);

    /// <summary>
    /// Half way down from 20 the extra is half way between 0.2 and 1, so 0.6. It is 0 from 20 on,
    /// at rest, and for a peak of only 15.
    /// </summary>
    [Theory]
    [InlineData(10, 40, 0.6f)]
    [InlineData(20, 40, 0)]
    [InlineData(10, 15, 0)]
    [InlineData(0, 40, 0)]
    public void A_run_that_was_fast_is_braked_more_and_more_near_its_end(float speed, float peak, float expected)
    {
        var handling = new WhirlixHandlingSO { StoppedFrictionMinExtraDynamicFriction = 0.2f, StoppedFrictionMaxExtraDynamicFriction = 1 };

        Assert.Equal(expected, new WhirlixStoppedFrictionCalculator().ExtraDynamicFriction(speed, peak, handling), 1e-5);
    }
}
