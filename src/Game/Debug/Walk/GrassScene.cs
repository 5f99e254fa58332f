/*
 * Registers a test scene whose course is planned here from a row of numbered places. PlanFields
 * numbers the beds first and the plant fields after them; StartOf and SideOf turn a number into a
 * distance along the road and a side of it. Register prepares the course on a worker thread, then
 * adds walker, visitors, camera and interface in that order, since the camera follows the walker
 * and the button switches the walker's GrassCutter.
 */
using Engine.Content;
using Engine.Graphics;
using Engine.UI;
using Environment;
using Game.UI;
using Game.World;
using Game.World.Courses;
using Game.World.Grass;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.Debug.Walk;

/// <summary>
/// A garden with every layout and every plant that there is, to walk through with the arrow keys or by dragging, and to mow or to trample:
/// <c>./play --scene grass</c>.
/// </summary>
public static class GrassScene
{
    private const string Name = "grass";
    private const float FieldLength = 14;
    private const float FirstField = 16;
    private const float BesideRoad = 9;

    /// <summary>What a <see cref="PlantPatch"/> can do.</summary>
    private static readonly PlantPatch[] Beds =
    [
        new() { Plant = "Plants/Poppies", Mask = "Heart", Density = 4 },
        new()
        {
            Plant = "Plants/Poppies", Others = ["Plants/Daisies", "Plants/Cosmos"],
            Layout = PlantLayout.Rings, Spacing = 0.6f, RowsEach = 2, Density = 3,
        },
        new() { Plant = "Plants/Lavender", Others = ["Plants/Wheat"], Layout = PlantLayout.Rows, RowsEach = 2 },
        new() { Plant = "Plants/Sunflowers", Layout = PlantLayout.Grid, Spacing = 2 },
        new() { Plant = "Plants/Daisies", Others = ["Plants/Cosmos"], Density = 2 },
        new() { Plant = "Plants/Cosmos", Layout = PlantLayout.Clumps, Spacing = 3 },
    ];

    /// <summary>
    /// SceneNavigator looks for the active scene in this list by name, so an entry must equal the
    /// name under which its scene is registered. The order here is the order in which its buttons
    /// step.
    /// </summary>
    private static readonly string[] Scenes = [Name, "surfaces", "rain", "winter", "course"];

    public static void Register(SceneManager scenes) => scenes.Register(Name, static async (root, _, _) =>
    {
        var (settings, content) = (root.World.Get<SettingsStore>(), root.World.Get<ContentStore>());
        var course = await Task.Run(() => CourseBuilder.Prepare(PlanFields(settings, content), settings, content));
        var land = course.Instantiate("Course", root.Transform);
        var walker = AddWalker(root.Transform, course.Land, content);
        // The land is still inactive, hence includeInactive. The stream controller gets its
        // Subject before the next line switches the land on, so it has one from the start.
        land.GetInChildren<SegmentStreamController>(includeInactive: true)!.Subject = walker.Transform;
        land.IsActiveSelf = true;
        AddVisitors(root.Transform, course.Land, content);

        var camera = new SceneObject("Camera", root.Transform);
        camera.Transform.Position = walker.Transform.Position + new Vector3(0, 4, -8);
        camera.Add(new Camera { FieldOfView = 62 });
        camera.Add(new SmoothFollowCamera { Target = walker.Transform, Offset = new Vector3(0, 3.6f, -6) });
        // Makes the keys relative to the view. Without a camera PlayerMover would measure
        // directions from the world's Z axis.
        walker.Require<PlayerMover>().CameraTransform = camera.Transform;

        var canvas = new SceneObject("Interface", root.Transform).Add<Canvas>();
        canvas.Rect.Fill();
        AddInterface(canvas.Rect, walker.Require<GrassCutter>());
        canvas.Object.Add<FpsDisplay>();
        SceneNavigator.AddTo(root.World, Scenes);
    });

    /// <summary>Common grass at first, then the beds, and fields of all plants to both sides of the road.</summary>
    private static CourseData PlanFields(SettingsStore settings, ContentStore content)
    {
        // Sorting ties the place of a plant to its name and not to the order in the settings. The
        // six beds take places 0 to 5, so the first plant gets place 6.
        PlantPatch[] fields = [.. Beds.Select(Bed), .. settings.Keys<PlantKind>().Order().Select(static (plant, i) => Field(plant, i + Beds.Length))];
        // StartOf(n + 1) is where the last row of n places ends. With 7 places the last row starts
        // at 58, and StartOf(8) is 16 + 4 * 14 = 72; the 40 comes on top.
        return PlainCourse.InColorsOf(level: 1, StartOf(fields.Length + 1) + 40, content) with { Plants = fields };
    }

    /// <summary>
    /// The integer division puts two places into one row: 0 and 1 start at 16, 2 and 3 at 30.
    /// SideOf then sends them to opposite sides.
    /// </summary>
    private static float StartOf(int place) => FirstField + (place / 2 * FieldLength);

    private static float SideOf(int place) => place % 2 == 0 ? 1 : -1;

    /// <summary>
    /// The circle sits in the middle of its row and ends 1 short of it at both ends. Place 0 has
    /// its centre at Z 23 and U 9 with radius 6, so it covers Z 17 to 29 and U 3 to 15.
    /// </summary>
    private static PlantPatch Bed(PlantPatch bed, int place) => bed with
    {
        On = WhirlixSurfaceType.Grass, Z = StartOf(place) + (FieldLength / 2), U = SideOf(place) * BesideRoad, Radius = (FieldLength / 2) - 1,
    };

    /// <summary>
    /// A field fills the whole length of its row and leaves U -3 to 3 free for the road. Place 7
    /// gets U -24 to -3 and Z 58 to 72.
    /// </summary>
    private static PlantPatch Field(string plant, int place) => new()
    {
        Plant = plant,
        On = WhirlixSurfaceType.Grass,
        FromU = place % 2 == 0 ? 3 : -24,
        ToU = place % 2 == 0 ? 24 : -3,
        FromZ = StartOf(place),
        ToZ = StartOf(place) + FieldLength,
    };

    private static SceneObject AddWalker(Transform root, CourseLand land, ContentStore content)
    {
        var walker = new SceneObject("Walker", root);
        walker.Transform.SetPose(land.PoseAt(6, BesideRoad).Position, Quaternion.Identity);
        // What spins is a child, so its 900 degrees a second don't disturb the heading that
        // PlayerMover gives the walker.
        var top = new SceneObject("Top", walker.Transform);
        top.Add(new ConstantYawRotator { DegreesPerSecond = 900 });
        ShownWhirlix.Build(top.Transform, content);
        walker.Add(new PlayerMover(land));
        var grass = root.Object.World.Settings<GrassInteractionSettings>();
        // Starts switched off: walking only tramples until the button enables the cutter.
        walker.Add(new GrassCutter { Settings = grass.Cutter, Enabled = false });
        walker.Add(new GrassTrampler { Settings = grass.Trampler });
        return walker;
    }

    /// <summary>Others who trample at the same time: they go round in the common grass.</summary>
    private static void AddVisitors(Transform root, CourseLand land, ContentStore content)
    {
        var middle = new SceneObject("Visitors", root);
        // Keeps the circle in front of the beds: 9 + 3.5 to a cone + 1.5 for the widest trampler
        // is 14, and the first row starts at 16.
        middle.Transform.Position = land.PoseAt(9, -BesideRoad).Position;
        middle.Add(new ConstantYawRotator { DegreesPerSecond = 50 });
        for (var i = 0; i < 3; i++)
        {
            var visitor = content.Load<Model>("props/Cone").Instantiate(middle.Transform);
            // Spreads the cones at 0, 120 and 240 degrees. The rotation of their parent carries
            // them round, so they need no movement of their own.
            visitor.Transform.LocalPosition = Vector3.Transform(new Vector3(0, 0, 3.5f), Rotations.FromEuler(0, i * 120, 0));
            visitor.Add(new GrassTrampler { Settings = new GrassTramplerSettings { TramplerRadius = 1 + (i * 0.25f) } });
        }
    }

    private static void AddInterface(UiRect canvas, GrassCutter cutter)
    {
        var standing = canvas.AddText("Standing", "", Theme.Text(90));
        standing.Rect.Hang(new Vector2(0.5f, 1), 0, -260, 500, 120);
        standing.Object.Add(new GrassCutPercentageUI(standing));

        var block = Block.Add(canvas, "Mow", Tone.Green);
        block.Rect.Hang(new Vector2(0.5f, 0), 0, 110, 330, 130);
        var caption = block.Face.AddText("Text", "Mow", Theme.Text(54));
        block.AddControl<Button>().Clicked += () =>
        {
            // The caption names what the next click will do. Switching the cutter off also resets
            // the cut state, so each round of mowing starts from a full meadow.
            cutter.Enabled = !cutter.Enabled;
            caption.Text = cutter.Enabled ? "Grow back" : "Mow";
            if (!cutter.Enabled)
                GrassManager.ResetCutStateOnAllManagers();
        };
    }
}
