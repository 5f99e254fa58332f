using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Physics;
using Game.World.Courses;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A wooden crate, which the whirlix smashes without losing speed.</summary>
public sealed record Crate : CourseThing
{
    public const float Size = 0.8f;

    /// <summary>Once broken it never comes back on this level.</summary>
    public bool PersistBrokenState { get; init; }

    /// <summary>Under which it stays broken. Without one it is a number, and a new crate before it changes that.</summary>
    public string CrateId { get; init; } = "";

    /// <summary>Off, it has iron bands and is solid: who is too slow to break it runs into it as into a rock.</summary>
    public bool PassThroughShell { get; init; } = true;

    /// <summary>Slower ones don't break it. Players read half of this speed.</summary>
    [From(0)]
    public float MinSpeedKmh { get; init; }

    protected override string IdPrefix => "crate";

    protected override string OwnId => CrateId;

    [JsonIgnore]
    private string Model => PassThroughShell ? "props/Crate" : "props/Crate_Iron";

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model));

    public override void Build(SceneObject target, CourseGround ground)
    {
        var model = target.World.Get<ContentStore>().Load<Model>(Model);
        var shell = model.Find("Shell")!.Instantiate(target.Transform);
        // Who leans against a solid one isn't in it yet.
        var inside = PassThroughShell ? Size : Size - 0.12f;
        target.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0, Size / 2, 0), Size = new Vector3(inside) });
        target.Add(new WhirlixBreakableCrate(
            shell, [.. model.Root.Children.Where(part => part.Name.StartsWith("MDL_Crate.", StringComparison.Ordinal))])
        {
            CrateId = PersistBrokenState ? Id : "",
            MinSpeedKmh = MinSpeedKmh,
            IsSolid = !PassThroughShell,
        });
        if (!PassThroughShell)
            CrateWall.AddTo(shell, MinSpeedKmh);

        PropEffects.Of(target.World);
    }
}

/// <summary>Crates on top of each other, one less in each layer. A single one is a stack of one layer.</summary>
public sealed record CrateStack : CourseEntry
{
    private const float Spacing = 0.9f;

    [From(1)]
    public int Layers { get; init; } = 3;

    /// <inheritdoc cref="Crate.PersistBrokenState"/>
    public bool PersistBrokenState { get; init; }

    /// <summary>Begins the <see cref="Crate.CrateId"/> of each, as in "gate.1".</summary>
    public string CrateId { get; init; } = "";

    /// <inheritdoc cref="Crate.PassThroughShell"/>
    public bool PassThroughShell { get; init; } = true;

    /// <inheritdoc cref="Crate.MinSpeedKmh"/>
    [From(0)]
    public float MinSpeedKmh { get; init; }

    public override IEnumerable<CourseThing> Things(CourseGround ground)
    {
        var number = 0;
        for (var layer = 0; layer < Layers; layer++)
        {
            var count = Layers - layer;
            for (var i = 0; i < count; i++)
            {
                yield return new Crate
                {
                    Z = Z + (0.05f * layer),
                    U = U + ((i - ((count - 1) / 2f)) * Spacing),
                    Lift = layer * Crate.Size,
                    YawDegrees = (((i * 37) + (layer * 23)) % 13) - 6,
                    PersistBrokenState = PersistBrokenState,
                    CrateId = CourseThing.OneOf(CrateId, ++number),
                    PassThroughShell = PassThroughShell,
                    MinSpeedKmh = MinSpeedKmh,
                };
            }
        }
    }
}
