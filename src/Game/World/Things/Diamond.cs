using Engine.Content;
using Game.World.Courses;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A diamond to run into. It lies where it takes some skill.</summary>
public sealed record Diamond : CourseThing
{
    private const string Model = "props/Diamond";
    private const float Scale = 1.3f;

    public Diamond() => Lift = 0.5f;

    /// <param name="ground">Of the course.</param>
    /// <param name="place">In the world.</param>
    public static Diamond Flying(CourseGround ground, Vector3 place) => new()
    {
        Z = place.Z,
        U = place.X - ground.Line.At(place.Z).X,
        Lift = place.Y - ground.Height(place.X, place.Z),
    };

    protected override string IdPrefix => "d";

    public override void Prepare(ContentStore content) => content.Load<Model>(Model);

    public override void Build(SceneObject target, CourseGround ground)
    {
        target.World.Get<ContentStore>().Load<Model>(Model).AddTo(target);
        target.Transform.LocalScale = new Vector3(Scale);
    }
}
