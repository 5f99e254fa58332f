using Game.World.Courses;
using Game.World.Things;

namespace Environment;

public enum LookKind
{
    /// <summary>Snow that settles on a model.</summary>
    SnowOverlay,

    /// <summary>A model that turns about itself.</summary>
    ConstantYaw,
}

/// <summary>Something that a level has only for its looks.</summary>
public sealed record CourseLook : CourseThing
{
    public LookKind Kind { get; init; }

    public override void Build(SceneObject target, CourseGround ground)
    {
    }
}
