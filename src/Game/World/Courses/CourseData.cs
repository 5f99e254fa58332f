using System.Text.Json.Serialization;
using Engine.Content;
using Environment;
using Environment.Props;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;
using Kestrun.LevelDesign;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>
/// A level's course as designers write it in content/levels: where the road runs, what lies beside it and what stands on it.
/// All lengths are metres; Z runs along the course from the launcher at 0, U is the distance from the road's centre line,
/// positive to the right.
/// </summary>
public sealed record CourseData
{
    /// <summary>Room for the launcher and a throw.</summary>
    private const float ShortestCourse = 50;

    /// <summary>The longest picture of the ground that graphics cards take.</summary>
    private const float LongestCourse = 7800;

    /// <summary>That of its file, such as Level_2.</summary>
    [JsonIgnore]
    public string Name { get; init; } = "";

    /// <summary>Settings path of the <see cref="CoursePalette"/>.</summary>
    public string Palette { get; init; } = "Palettes/Grass";

    /// <summary>Settings path of the <see cref="World.Lighting.EnvironmentLighting"/>.</summary>
    public string Lighting { get; init; } = "Lighting/Meadow";

    /// <summary>Settings path of the <see cref="AirLook"/>: what drifts around the camera all along the course.</summary>
    public string Air { get; init; } = "Air/Meadow";

    /// <summary>Another seed gives other hills, patches and plants to the same road.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>
    /// To be raised when a course is made anew. What players have taken on the former one then doesn't leave gaps in this.
    /// </summary>
    [From(1)]
    public int Edition { get; init; } = 1;

    /// <summary>From the launcher to the end of the road. The land goes on beyond it.</summary>
    [From(ShortestCourse, to: LongestCourse)]
    public float Length { get; init; } = 700;

    /// <summary>Points that the road passes through, in order of Z; it bends smoothly between them.</summary>
    public IReadOnlyList<RoadPoint> Road { get; init; } = [new(0), new(700)];

    /// <summary>Where it isn't asphalt. The last of them that fits counts.</summary>
    public IReadOnlyList<RoadStretch> RoadStretches { get; init; } = [];

    public IReadOnlyList<RoadGap> Gaps { get; init; } = [];

    public IReadOnlyList<RoadRidge> Ridges { get; init; } = [];

    public LandShape Land { get; init; } = new();

    public FallRules Fall { get; init; } = new();

    public TerrainPixelErrorOverride TerrainPixelError { get; init; } = new();

    public IReadOnlyList<GroundPatch> Patches { get; init; } = [];

    /// <summary>Lies over the patches.</summary>
    public SurfacePictures? Painting { get; init; }

    /// <summary>How much grass grows on grassy ground; 1 is a dense meadow.</summary>
    [From(0, to: PlantPatch.MostPlants)]
    public float Grass { get; init; } = 1;

    /// <summary>Fields, reeds and flowers, and places with more or less grass.</summary>
    public IReadOnlyList<PlantPatch> Plants { get; init; } = [];

    /// <summary>Plants and rocks spread by rule.</summary>
    public IReadOnlyList<ScatterRule> Scatter { get; init; } = [];

    /// <summary>Fences, poles and the like, which lead the eye along the road.</summary>
    public IReadOnlyList<PropRow> Rows { get; init; } = [];

    /// <summary>Single things at exact places.</summary>
    public IReadOnlyList<CourseProp> Props { get; init; } = [];

    public IReadOnlyList<Ramp> Ramps { get; init; } = [];

    public IReadOnlyList<Rail> Rails { get; init; } = [];

    public IReadOnlyList<Lake> Lakes { get; init; } = [];

    public IReadOnlyList<BridgePath> Bridges { get; init; } = [];

    /// <summary>Beside the one that is played.</summary>
    public IReadOnlyList<TerrainRoadPath> Roads { get; init; } = [];

    public IReadOnlyList<FailZone> FailZones { get; init; } = [];

    public IReadOnlyList<CoinLine> Coins { get; init; } = [];

    /// <summary>What the player gets for each coin that doesn't say it itself, also for those of ramps and rails.</summary>
    [From(Pickup.LeastWorth)]
    public double CoinWorth { get; init; } = 1;

    public IReadOnlyList<Diamond> Diamonds { get; init; } = [];

    public IReadOnlyList<CrateStack> Crates { get; init; } = [];

    public IReadOnlyList<ConeLine> Cones { get; init; } = [];

    public IReadOnlyList<GateRow> Gates { get; init; } = [];

    public IReadOnlyList<Bush> Bushes { get; init; } = [];

    public IReadOnlyList<Flag> Flags { get; init; } = [];

    /// <summary>Stretches with more in the air: petals, sand.</summary>
    public IReadOnlyList<Theme> Themes { get; init; } = [];

    public IReadOnlyList<CourseLook> Looks { get; init; } = [];

    /// <summary>Mountains and clouds around the horizon.</summary>
    public IReadOnlyList<Landmark> Horizon { get; init; } = [];

    /// <summary>All that takes part in a run, with the place of its line in the file.</summary>
    internal IEnumerable<(string Field, CourseEntry Entry)> Entries()
    {
        IEnumerable<(string Name, IReadOnlyList<CourseEntry> Entries)> lists =
        [
            ("ramps", Ramps), ("rails", Rails), ("lakes", Lakes), ("bridges", Bridges), ("coins", Coins), ("diamonds", Diamonds),
            ("crates", Crates), ("cones", Cones), ("bushes", Bushes), ("flags", Flags), ("themes", Themes),
            ("roads", Roads), ("failZones", FailZones), ("looks", Looks), ("gates", Gates),
        ];
        return lists.SelectMany(static list => list.Entries.Select((entry, i) => ($"{list.Name}[{i}]", entry)));
    }
}

/// <summary>A point of the centre line; positive X is right, Y is the height.</summary>
[method: JsonConstructor]
public readonly record struct RoadPoint(
    [property: From(-RoadPoint.Farthest, to: RoadPoint.Farthest)] float Z, float X = 0, float Y = 0,
    [property: From(0.5, to: 20)] float HalfWidth = 2.3f)
{
    /// <summary>From the launcher, in metres. The road is computed from its first point to its last, also where there is no land.</summary>
    private const float Farthest = 10_000;
}

/// <summary>What the land beside the road looks like. 1 is gentle, 0 leaves a feature out.</summary>
public sealed record LandShape
{
    private const float Steepest = 10;

    /// <summary>Small bumps right beside the road, and hills behind them.</summary>
    [From(0, to: Steepest)]
    public float Hills { get; init; } = 1;

    /// <summary>How much the land rises towards the horizon.</summary>
    [From(0, to: Steepest)]
    public float Valley { get; init; } = 1;

    /// <summary>Long waves with a crest, as wind makes them.</summary>
    [From(0, to: Steepest)]
    public float Dunes { get; init; }

    /// <summary>Metres that the land rises in one steep step on both sides of the road.</summary>
    [From(0, to: 100)]
    public float CliffHeight { get; init; }

    /// <summary>From the road's edge to the foot of the cliffs.</summary>
    [From(0)]
    public float CliffDistance { get; init; } = 15;
}

/// <summary>Another ground beside the road, with a soft, irregular border.</summary>
public sealed record GroundPatch
{
    public WhirlixSurfaceType Kind { get; init; } = WhirlixSurfaceType.Sand;

    public float FromZ { get; init; }

    public float ToZ { get; init; }

    public float FromU { get; init; }

    public float ToU { get; init; }
}

/// <summary>Copies of a model at random places within a band along the road.</summary>
public sealed record ScatterRule
{
    /// <summary>Far more would fill the memory.</summary>
    private const float MostOn100Metres = 2000;

    /// <summary>One of these for each copy.</summary>
    public IReadOnlyList<string> Models { get; init; } = [];

    /// <summary>For each 100 m of road, both sides together.</summary>
    [From(0, to: MostOn100Metres)]
    public float Per100Metres { get; init; } = 10;

    public float FromZ { get; init; }

    public float ToZ { get; init; } = float.PositiveInfinity;

    /// <summary>Distance from the road's edge.</summary>
    [From(0)]
    public float NearestToRoad { get; init; } = 3.4f;

    public float FarthestFromRoad { get; init; } = 40;

    [From(0.05, to: 20)]
    public float SmallestScale { get; init; } = 0.85f;

    [From(0.05, to: 20)]
    public float LargestScale { get; init; } = 1.15f;

    /// <summary>Copies in a group; groups make a landscape, single things make noise.</summary>
    [From(1, to: 100)]
    public int GroupSize { get; init; } = 1;

    [From(0, to: 100)]
    public float GroupRadius { get; init; } = 4;

    /// <summary>Where they grow; unknown means everywhere.</summary>
    public WhirlixSurfaceType On { get; init; }

    /// <summary>False for what is too small to stop a whirlix, such as pebbles.</summary>
    public bool IsObstacle { get; init; } = true;

    /// <summary>Metres from which they are drawn. What nobody needs to see from the road then costs nothing there.</summary>
    [From(1)]
    public float SeenWithin { get; init; } = float.PositiveInfinity;
}

public enum RoadSide
{
    Both,
    Left,
    Right,
}

/// <summary>One model again and again beside the road. It only leads the eye: a whirlix runs through it.</summary>
public sealed record PropRow(
    string Model,
    float FromZ,
    float ToZ,
    [property: From(0.1)] float Every,
    [property: From(0, to: CourseLand.LandWidth)] float FromRoad = 1,
    RoadSide Side = RoadSide.Both,
    float YawDegrees = 0);

/// <summary>A model at a place on the course, facing along the road.</summary>
/// <param name="Covers">The surface that it lays over the ground below it, as an ice puddle does.</param>
public sealed record CourseProp(
    string Model,
    float Z,
    [property: OnLand] float U = 0,
    [property: From(-100, to: 100)] float Lift = 0,
    float YawDegrees = 0,
    [property: From(0.05, to: 50)] float Scale = 1,
    WhirlixSurfaceType Covers = WhirlixSurfaceType.Unknown)
{
    /// <summary>Settings path of the <see cref="PlantKind"/> that grows on it, as grass does on a rock or a roof.</summary>
    public string? Plant { get; init; }

    /// <summary>How its sails turn, if it has any; left out, as those of all mills.</summary>
    public MillSettings? Mill { get; init; }

    /// <summary>A plant has its cheap materials at every quality, as others do on weak machines: for those that nobody sees from near.</summary>
    public bool TreeFoliageForceLowMaterial { get; init; }
}

/// <summary>Something so far away that it moves along with the player.</summary>
/// <param name="AzimuthDegrees">From the direction of the course, positive to the right.</param>
public sealed record Landmark(
    string Model,
    float AzimuthDegrees,
    [property: From(100)] float Distance = 700,
    float Height = 0,
    [property: From(0.05, to: 50)] float Scale = 1,
    float YawDegrees = 0);
