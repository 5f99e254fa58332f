using Kestrun.Whirlix.Surface;

namespace Game.Tests.Whirlix;

/// <summary>Ground without friction, where only other forces change a speed.</summary>
internal sealed class Ice : IWhirlixTerrainDynamicFrictionResolver
{
    public TerrainFriction Resolve(int whirlixLevel, WhirlixSurfaceType type) => new(0, 1);
}
