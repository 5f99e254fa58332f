using System.Text.Json.Serialization;
using Engine.Content;
using Environment.Collectables;
using Game.World.Courses;

namespace Game.World.Things;

/// <summary>
/// Something to run into that the player keeps. A level has hundreds of them, so none is an object of its own: a
/// <see cref="CollectableManager"/> has them all.
/// </summary>
public abstract record Pickup : CourseThing
{
    public const int MostWorth = 100;

    /// <summary>
    /// How many coins or diamonds the player gets; the more, the larger it is. Left out, it is one diamond, or what the level's coins are worth.
    /// </summary>
    [From(1, to: MostWorth)]
    public int? Worth { get; init; }

    [JsonIgnore]
    public abstract string Model { get; }

    /// <summary>Of its model.</summary>
    [JsonIgnore]
    public virtual float Scale => 1;

    /// <summary>Nobody could reach it without the rail.</summary>
    [JsonIgnore]
    public bool IsAboveRail { get; init; }

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model));

    public override void Build(SceneObject target, CourseGround ground) => target.Add(new CollectableManager([this], ground));
}
