using Engine.Content;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>A basin beside the road with water in it, or without.</summary>
public sealed record Lake : CourseEntry
{
    /// <summary>Water this deep only splashes and brakes; deeper water swallows a whirlix.</summary>
    internal const float ShallowMeters = 0.35f;

    /// <summary>A larger one would reach beyond the tiles around it, as would a wider one.</summary>
    [From(1, to: CourseTile.Length / 2)]
    public required float HalfLength { get; init; }

    [From(1, to: CourseTile.Length / 2)]
    public required float HalfWidth { get; init; }

    /// <summary>In the middle. Up to 0.35 m a whirlix drives through, and sees the ground everywhere.</summary>
    [From(0, to: 50)]
    public float Depth { get; init; } = 1.6f;

    /// <summary>From the lowest road beside it down to the water.</summary>
    [From(0, to: 50)]
    public float Drop { get; init; } = 0.45f;

    /// <summary>Only a hollow.</summary>
    public bool IsDry { get; init; }

    /// <summary>
    /// Settings path of the <see cref="WhirlixUnderwaterDisassemblySO"/> that says how a whirlix sinks and breaks apart there. The name of another
    /// file ends in the same way.
    /// </summary>
    public string UnderwaterDisassembly { get; init; } = WhirlixUnderwaterDisassemblySO.OfAllWater;

    /// <summary>Whether it sinks and breaks apart at all. Left out, this and the next three are as for all lakes.</summary>
    public bool? DisassembleOnFail { get; init; }

    /// <inheritdoc cref="LakeSettings.CoastThroughOnFail"/>
    public bool? CoastThroughOnFail { get; init; }

    /// <inheritdoc cref="LakeSettings.CoastDragBonus"/>
    [From(0)]
    public float? CoastDragBonus { get; init; }

    /// <inheritdoc cref="LakeSettings.ShoreBackstepMeters"/>
    [From(0)]
    public float? ShoreBackstepMeters { get; init; }

    public override IEnumerable<CourseThing> Things(CourseLand land) =>
        IsDry ? [] : [new Water { Z = Z, U = U, Lake = this, Surface = new WaterSurface(land, this) }];
}
