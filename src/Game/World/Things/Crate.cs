using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Physics;
using Game.World.Courses;
using Game.World.LandShape;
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

    public override void Build(SceneObject target, CourseLand land)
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

/// <summary>Crates on top of each other: a pile with one less in each layer, or a wall. A single one is a pile of one layer.</summary>
public sealed record CrateStack : CourseEntry
{
    private const float Spacing = 0.9f;

    /// <summary>In a wall they stand closer, or one would see through.</summary>
    private const float WallSpacing = 0.84f;

    /// <summary>In the middle of a crate.</summary>
    private const float CoinLift = 0.06f;

    private const float RoomForWhirlix = 1.1f;

    [From(1)]
    public int Layers { get; init; } = 3;

    /// <summary>How many stand side by side in each layer of a wall; 0 for a pile.</summary>
    [From(0, to: 20)]
    public int Columns { get; init; }

    /// <summary>A coin stands in each crate on the ground, and hangs in the air where it has burst.</summary>
    public bool HasCoins { get; init; }

    /// <summary>Who is too slow to break a wall is led past it on this side, where the way has to be free.</summary>
    public RoadSide? Detour { get; init; }

    /// <inheritdoc cref="Crate.PersistBrokenState"/>
    public bool PersistBrokenState { get; init; }

    /// <summary>Begins the <see cref="Crate.CrateId"/> of each, as in "gate.1".</summary>
    public string CrateId { get; init; } = "";

    /// <inheritdoc cref="Crate.PassThroughShell"/>
    public bool PassThroughShell { get; init; } = true;

    /// <inheritdoc cref="Crate.MinSpeedKmh"/>
    [From(0)]
    public float MinSpeedKmh { get; init; }

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        var (number, spacing) = (0, Columns > 0 ? WallSpacing : Spacing);
        for (var layer = 0; layer < Layers; layer++)
        {
            var count = Columns > 0 ? Columns : Layers - layer;
            for (var i = 0; i < count; i++)
            {
                var u = U + ((i - ((count - 1) / 2f)) * spacing);
                yield return new Crate
                {
                    Z = Z + (0.05f * layer),
                    U = u,
                    Lift = layer * Crate.Size,
                    YawDegrees = Columns > 0 ? 0 : (((i * 37) + (layer * 23)) % 13) - 6,
                    PersistBrokenState = PersistBrokenState,
                    CrateId = CourseThing.OneOf(CrateId, ++number),
                    PassThroughShell = PassThroughShell,
                    MinSpeedKmh = MinSpeedKmh,
                };
                if (HasCoins && layer == 0)
                    yield return new Coin { Z = Z, U = u, Lift = CoinLift, YawDegrees = 24 * i };
            }
        }

        if (Detour is { } side and not RoadSide.Both)
        {
            yield return new WallDetour
            {
                Z = Z, U = U, HalfWidth = (Columns * WallSpacing / 2) + RoomForWhirlix, Height = Layers * Crate.Size, MinSpeedKmh = MinSpeedKmh,
                Side = side == RoadSide.Left ? -1 : 1,
            };
        }
    }
}
