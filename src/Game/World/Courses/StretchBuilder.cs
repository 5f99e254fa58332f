using Engine.Content;
using Engine.Graphics;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Road;
using Kestrun.LevelDesign;

namespace Game.World.Courses;

/// <summary>Builds what is drawn of the ground between two places of the course: land, road, and what the wind has blown on it.</summary>
internal sealed class StretchBuilder(
    CourseLand land, CourseSurfaces surfaces, GroundPainter painter, GroundPicture picture, CoursePalette palette, ContentStore content,
    TerrainPixelErrorOverride pixelError)
{
    public const float Length = 32;

    private static readonly RowSteps[] LandRows = [CourseLand.Rows, new(4, 8, 32), new(16, 32, 32)];

    /// <summary>Coarser land would fill a chasm.</summary>
    private static readonly RowSteps[] BrokenLandRows = [CourseLand.Rows, CourseLand.Rows with { Near = 2 }, CourseLand.Rows with { Near = 4 }];

    private static readonly int[] RoadRows = [1, 4, 16];

    // The ground fills most of the picture. Without a graphics card, other cores paint it while what stands on it is prepared.
    private readonly MarkedGround landLook = new(new Material("ground") { Queue = RenderQueue.Geometry - 100 }
        .Set("_BaseMap", picture.Texture).Set("_Strokes", GroundStrokes.Texture).Set("_BankFrom", picture.BankFrom));

    private readonly Material roadMaterial = content.Load<Material>("road");
    private readonly Material kerbMaterial = content.Load<Material>("swept");

    private readonly (TerrainRoadPath Path, TerrainRoadMeshes Meshes, Material Material)[] sideRoads =
    [
        .. land.Roads.All.Select((road, i) =>
            (road.Path, new TerrainRoadMeshes(road, land, painter, palette), LoadSideRoad(content, road.Path.RoadMaterial ?? "road", i))),
    ];

    private readonly LandMeshes landMeshes = new(land, picture);
    private readonly RoadMeshes road = new(land, surfaces, painter, palette);
    private readonly ChasmWalls walls = new(land, surfaces, painter, picture, palette);
    private readonly BareRoad? bareRoad = surfaces.IsAllPaved ? null : new BareRoad(land, surfaces, painter);
    private readonly DriftMeshes drifts = new(land, surfaces, picture);

    /// <summary>Works on any thread. What it returns makes the renderers, anew for each level that stands.</summary>
    public Func<Renderer>[] Build(float fromZ, float toZ)
    {
        Mesh?[] drifted = [drifts.Build(fromZ, toZ, isNear: true), drifts.Build(fromZ, toZ, isNear: false), null];
        var landRows = land.Chasms.AreNear(fromZ, toZ) ? BrokenLandRows : LandRows;
        var (bare, wall) = (bareRoad?.Build(fromZ, toZ), walls.Build(fromZ, toZ, isFar: false));
        var farWall = wall is null ? null : walls.Build(fromZ, toZ, isFar: true);
        return
        [
            Draw([.. landRows.Select(rows => landMeshes.Build(fromZ, toZ, rows))], landLook),
            Draw([.. RoadRows.Select((step, detail) => road.Build(fromZ, toZ, step, detail))], roadMaterial),
            Draw([road.BuildKerb(fromZ, toZ), null, null], kerbMaterial),
            .. BuildSideRoads(fromZ, toZ),
            .. drifted[0] is null ? (Func<Renderer>[])[] : [Draw(drifted, landLook)],
            .. bare is null ? (Func<Renderer>[])[] : [Draw([bare, bare, bare], bareRoad!.Look)],
            .. wall is null ? (Func<Renderer>[])[] : [Draw([wall, farWall, farWall], kerbMaterial)],
        ];
    }

    private IEnumerable<Func<Renderer>> BuildSideRoads(float fromZ, float toZ) =>
        from side in sideRoads
        where side.Path.HasMesh && side.Path.Z < toZ && side.Path.ToZ > fromZ
        let ends = (From: MathF.Max(fromZ, side.Path.Z), To: MathF.Min(toZ, side.Path.ToZ))
        select Draw([.. RoadRows.Select(step => side.Meshes.Build(ends.From, ends.To, step))], side.Material);

    private static Material LoadSideRoad(ContentStore content, string name, int index) =>
        CourseChecks.Load($"roads[{index}].roadMaterial", name, () => content.Load<Material>(name));

    private Func<Renderer> Draw(Mesh?[] levels, Material material)
    {
        var meshes = new StretchMeshes(levels);
        return () => new StretchRenderer(meshes, mustFit: true, pixelError) { Material = material };
    }

    private Func<Renderer> Draw(Mesh?[] levels, MarkedGround look)
    {
        var meshes = new StretchMeshes(levels);
        return () => new StretchRenderer(meshes, mustFit: true, pixelError) { Look = look };
    }
}
