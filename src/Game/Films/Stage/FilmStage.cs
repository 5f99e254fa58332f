using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Engine.Platform;
using Environment;
using Game.Presentation;
using Game.World.Lighting;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Films;

/// <summary>What the camera sees.</summary>
/// <param name="Middle">Of the picture.</param>
/// <param name="Metres">From there to the camera; 22 shows nearly 9 m from top to bottom, and 5 m from side to side in an upright window.</param>
internal readonly record struct FilmView(Vector3 Middle, float Metres)
{
    public static FilmView Whole { get; } = new(new Vector3(0, 2.7f, 0), 22);

    public static FilmView Lerp(FilmView from, FilmView to, float fraction) =>
        new(Vector3.Lerp(from.Middle, to.Middle, fraction), Numbers.Lerp(from.Metres, to.Metres, fraction));
}

/// <summary>Where a film plays: a small planet before a bright sky, with a camera and light of its own.</summary>
internal sealed class FilmStage
{
    /// <summary>Profiles of the whirlix: whose parts the hero wears while the player has none, and whoever else is one.</summary>
    private const int HeroParts = 4;
    private const int OtherParts = 6;

    /// <summary>All parts of a profile.</summary>
    private const int AllUpgrades = 10;

    private const string Shell = "whirlix/Spinner_Base";
    private const float TiltDegrees = 9;
    private const float FieldOfView = 22.6f;
    private const float BackdropMetres = 55;

    /// <summary>The middle of the rays, from the middle of the picture (0) to its top (1).</summary>
    private const float RaysHeight = -0.1f;

    private static readonly Quaternion Tilt = Rotations.FromEuler(TiltDegrees, 0, 0);

    private readonly SceneObject root;
    private readonly ContentStore content;
    private readonly FilmClock clock;

    /// <summary>Carries the camera, which may shake on it.</summary>
    private readonly Transform tripod;

    public FilmStage(SceneObject root, FilmColors colors, FilmClock clock, float soundVolume)
    {
        (this.root, this.clock, content) = (root, clock, root.World.Get<ContentStore>());
        Script = new FilmScript(root.World.Get<Tweens>(), clock);
        Sounds = root.Add(new FilmSounds(soundVolume, clock));
        Effects = new FilmEffects(root.Transform, colors.Stripe);
        new SceneObject("Light", root.Transform).Add(new EnvironmentLightingApplier(new EnvironmentLighting { FogCap = 0 }) { Priority = 2 });
        root.Add(new SettledCover(Color.Clear));
        new SceneObject("Planet", root.Transform).Add(new MeshRenderer { Mesh = Planet.Build(colors), Material = content.Load<Material>("matte") });
        tripod = new SceneObject("Tripod", root.Transform).Transform;
        View = FilmView.Whole;
        Camera = AddCamera(colors);
        Iris = Iris.Add(Camera.Transform, Camera.FieldOfView);
    }

    public FilmScript Script { get; }

    public FilmSounds Sounds { get; }

    public FilmEffects Effects { get; }

    public Camera Camera { get; }

    public Iris Iris { get; }

    public FilmView View
    {
        get;
        set
        {
            field = value;
            tripod.SetLocalPose(value.Middle - Vector3.Transform(value.Metres * Vector3.UnitZ, Tilt), Tilt);
        }
    }

    /// <summary>The film begins and ends with a look at it.</summary>
    public Actor? Hero { get; private set; }

    /// <summary>How far to the right of the middle something of the whirlix's size is out of sight, wherever the camera stands.</summary>
    public float Edge =>
        (FilmView.Whole.Metres * MathF.Tan(float.DegreesToRadians(Camera.FieldOfView) / 2) * Camera.PixelArea.Width / Camera.PixelArea.Height) + 1.3f;

    /// <summary>Loads in the background what films show, so that none waits for a file. In turn, or the game would stutter.</summary>
    public static async Task Prepare(GameWorld world, IEnumerable<Film> films)
    {
        foreach (var model in films.SelectMany(static film => film.Models).Append(Shell).Append(FilmEffects.Coin).Distinct())
            await world.Get<ContentStore>().LoadAsync<Model>(model);

        foreach (var profile in (int[])[HeroParts, OtherParts])
            await UpgradeableShellVisuals.PreloadAsync(world, PartsOf(world, profile), CancellationToken.None);
    }

    /// <summary>The first one is the hero, and looks like the player's.</summary>
    public WhirlixActor AddWhirlix(Vector3 place, float size = 1)
    {
        var pivot = new SceneObject("Whirlix", root.Transform, active: false);
        var shell = content.Load<Model>(Shell).Root.Children.First(static node => node.Name == "UpgradeableParts").Instantiate(pivot.Transform);
        var own = Hero is null ? UpgradeableShellVisuals.Find(root.World, UpgradeableDeviceKind.Spinner) : null;
        var wardrobe = shell.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Spinner });
        if (own?.Profile is { } parts)
            wardrobe.Apply(parts, own.UpgradeLevel);
        else
            wardrobe.Apply(PartsOf(root.World, Hero is null ? HeroParts : OtherParts), AllUpgrades);

        // The game must not take it for the player's.
        wardrobe.Destroy();
        var turning = shell.Transform.Find("MotionOffsetPivot/VisualSpinPivot") ?? shell.Transform;
        var whirlix = pivot.Add(new WhirlixActor(turning, clock) { Place = place, Size = size, ShadowWidth = 1.7f });
        pivot.IsActiveSelf = true;
        Hero = Sounds.Hero ??= whirlix;
        return whirlix;
    }

    /// <summary>A thing from the game's models, without what one could run into.</summary>
    /// <param name="part">Only this node of the model.</param>
    public Actor AddProp(string model, Vector3 place, float size = 1, float turn = 0, float middle = 0, float shadowWidth = 1, string? part = null)
    {
        var shape = content.Load<Model>(model);
        var pivot = new SceneObject(model, root.Transform, active: false);
        AddShape(part is null ? shape.Root : shape.Find(part)!, pivot.Transform);
        var prop = pivot.Add(new Actor(clock) { Place = place, Size = size, Turn = turn, Middle = middle, ShadowWidth = shadowWidth });
        pivot.IsActiveSelf = true;
        return prop;
    }

    /// <summary>For what has a motion of its own, by the seconds since it began.</summary>
    public Tween Clock(Action<float> show, float seconds) => root.World.Get<Tweens>().Value(0, seconds, seconds, show).WithEase(Ease.Linear);

    public Tween ViewTo(FilmView view, float seconds) =>
        root.World.Get<Tweens>().Value(() => View, value => View = value, view, seconds, FilmView.Lerp).WithEase(Ease.InOutQuad);

    /// <summary>Throws the camera about for a moment.</summary>
    public Tween Shake(float metres, float seconds = 0.35f) => Camera.Transform.ShakePosition(seconds, new Vector3(metres, metres, 0), swings: 7);

    private static UpgradeablePartsProfileSO PartsOf(GameWorld world, int profile) =>
        world.Get<SettingsStore>().Get<UpgradeablePartsProfileSO>($"WhirlixSettings/Spinner{profile}_UpgradeableParts");

    /// <summary>The finest level of detail of all below a node.</summary>
    private static void AddShape(ModelNode node, Transform parent)
    {
        if (node.Name.StartsWith("LOD", StringComparison.Ordinal) && node.Name != "LOD0")
            return;

        var at = new SceneObject(node.Name, parent);
        at.Transform.SetLocalPose(node.Position, node.Rotation);
        at.Transform.LocalScale = node.Scale;
        if (node.Mesh is not null)
            at.Add(new MeshRenderer { Mesh = node.Mesh }).Materials.AddRange(node.Materials);

        foreach (var child in node.Children)
            AddShape(child, at.Transform);
    }

    private Camera AddCamera(FilmColors colors)
    {
        var place = new SceneObject("Camera", tripod);
        var window = root.World.Get<Screen>().Size;
        var camera = place.Add(new Camera
        {
            // The game goes on asking for its own camera, which is the last.
            Depth = int.MinValue,
            FieldOfView = WidthKeeper.FieldOfView(FieldOfView, window),
            Near = 1,
            Far = 80,
            KeepsFar = true,
            CullingMask = LayerMask.Of(Layers.Film),
            Clear = CameraClear.Color,
        });

        var halfHeight = BackdropMetres * MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var backdrop = new SceneObject("Backdrop", place.Transform);
        backdrop.Transform.SetLocalPose(new Vector3(0, RaysHeight * halfHeight, BackdropMetres), Quaternion.Identity);
        backdrop.Transform.LocalScale = new Vector3(halfHeight, halfHeight, 1);
        backdrop.Add(new MeshRenderer
        {
            Mesh = RaysMesh.Disc,
            Material = new Material("rays", "Film sky") { Queue = RenderQueue.Geometry - 100, Cull = CullMode.None }
                .Set("_Top", (Vector4)colors.SkyTop).Set("_Middle", (Vector4)colors.SkyBottom).Set("_Bottom", (Vector4)colors.SkyBottom)
                .Set("_Rays", (Vector4)(colors.Rays with { A = 0.32f })).Set("_Glow", (Vector4)(colors.Rays with { A = 0.75f })).Set("_Reach", 0.8f),
            ShadowCasting = ShadowCasting.Off,
            ReceivesShadows = false,
        });
        backdrop.Add(new TurningSky());
        return camera;
    }
}
