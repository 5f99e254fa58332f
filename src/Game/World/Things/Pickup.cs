using System.Text.Json.Serialization;
using Engine.Content;
using Environment.Collectables;
using Game.World.LandShape;

namespace Game.World.Things;

/// <summary>
/// Something to run into that the player keeps. A level has hundreds of them, so none is an object of its own: a
/// <see cref="CollectableManager"/> has them all.
/// </summary>
public abstract record Pickup : CourseThing
{
    /// <summary>The least that a find may bring. Counters show whole coins, and balances keep what is behind them.</summary>
    public const double LeastWorth = 0.001;

    /// <summary>In metres.</summary>
    public const double LongestReach = 20;

    /// <summary>
    /// How many coins or diamonds the player gets; the more, the larger it is. Left out, it is one diamond, or what the level's coins are worth.
    /// </summary>
    [From(LeastWorth)]
    public double? Worth { get; init; }

    /// <summary>Where it flies when it is taken; left out, as all of its kind.</summary>
    public WhirlixRunCollectTarget? CollectTarget { get; init; }

    /// <summary>How near a whirlix must come to take it, in metres. Left out, it is as for all others, and more in a flight.</summary>
    [From(0.1, to: LongestReach)]
    public float? Reach { get; init; }

    [JsonIgnore]
    public abstract string Model { get; }

    /// <summary>Of its model.</summary>
    [JsonIgnore]
    public virtual float Scale => 1;

    /// <summary>In its row, from 0.</summary>
    [JsonIgnore]
    public int PlaceInRow { get; init; }

    /// <summary>Nobody could reach it without the rail.</summary>
    [JsonIgnore]
    public bool IsAboveRail { get; init; }

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model));

    public override void Build(SceneObject target, CourseLand land) => target.Add(new CollectableManager([this], land));
}
