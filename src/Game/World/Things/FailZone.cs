using Engine.Content;
using Game.World.Courses;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A box in which a run fails, such as a chasm or a swamp. Z and U are its middle. Whoever has reached the goal may pass.</summary>
public sealed record FailZone : CourseThing
{
    /// <summary>To both sides along the course.</summary>
    [From(0.5, to: CourseTile.Length / 2)]
    public required float HalfLength { get; init; }

    [From(0.5, to: CourseGround.LandWidth)]
    public required float HalfWidth { get; init; }

    /// <summary>From <see cref="CourseThing.Lift"/> above the ground downwards.</summary>
    [From(0.5, to: 200)]
    public float Height { get; init; } = 4;

    /// <summary>The run counts as ended so far before the place where it failed.</summary>
    [From(0)]
    public float ShoreBackstepMeters { get; init; } = 0.5f;

    /// <summary>Otherwise the whirlix stops where the run fails.</summary>
    public bool CoastThroughOnFail { get; init; } = true;

    /// <summary>Speed that it loses on its way, a second.</summary>
    [From(0)]
    public float CoastDragBonus { get; init; } = 0.35f;

    /// <summary>Whether it sinks and breaks apart. Then it coasts in any case.</summary>
    public bool DisassembleOnFail { get; init; }

    /// <summary>Settings path of the <see cref="Kestrun.Whirlix.WhirlixUnderwaterDisassemblySO"/> that says how.</summary>
    public string UnderwaterDisassembly { get; init; } = "WhirlixSettings/WhirlixUnderwaterDisassembly";

    public override void Build(SceneObject target, CourseGround ground)
    {
    }
}
