using Engine.Physics;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

public enum ThemeFx
{
    /// <summary>Of cherry trees.</summary>
    Petals,

    /// <summary>Blown over open land.</summary>
    Sand,

    Snow,

    /// <summary>A shower, under a sky of its own.</summary>
    Rain,
}

/// <summary>A stretch of the course with something in the air. Trigger volumes lie along it, one after the other, since the road bends.</summary>
public sealed record Theme : CourseThing
{
    private const float VolumeLength = 40;
    private const float VolumeWidth = 240;
    private const float VolumeHeight = 80;

    /// <summary>The road is wet so far beyond the last volume, since the rain ends slowly.</summary>
    private const float WetAfter = 80;

    private float end;

    public required float ToZ { get; init; }

    public ThemeFx Fx { get; init; }

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        for (var z = Z; z < ToZ; z += VolumeLength)
            yield return this with { Z = z, ToZ = MathF.Min(z + VolumeLength, ToZ), end = ToZ };

        for (var z = Z; Fx == ThemeFx.Rain && z < ToZ + WetAfter; z += VolumeLength)
            yield return new RoadRipples { Z = z, ToZ = z + VolumeLength };
    }

    public override void Build(SceneObject target, CourseLand land)
    {
        target.Add(new BoxCollider
        {
            IsTrigger = true,
            Center = new Vector3(0, 0, (ToZ - Z) / 2),
            Size = new Vector3(VolumeWidth, VolumeHeight, ToZ - Z),
        });
        target.Add(new ThemeFxTagTrigger(Fx, end));
        ThemeAir.Of(target.World);
    }
}
