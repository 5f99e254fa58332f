/*
 * Registers a scene with one straight run of ground strips and drives a whirlix along it without
 * end. Register builds land and whirlix, then adds the track to the whirlix's own object, so the
 * track's Transform is the whirlix's place. Key presses only change the speed, start a boost or
 * call Begin; each physics step then sets the velocity from that speed. Begin puts the whirlix on
 * a strip and launches it, at the start, on a digit key, after the last strip and whenever it no
 * longer spins.
 */
using Engine.Content;
using Engine.Input;
using Game.Templates;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Kestrun.Whirlix.UpgradeableParts;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Debug;

/// <summary>
/// A whirlix runs over every kind of ground in turn, always equally fast, in the colours of a level: <c>./play --scene surfaces --level 2</c>.
/// Made to look at and to hear what each ground does. Up and Down change the speed, 1 to 7 choose a ground, B boosts.
/// </summary>
public sealed class SurfaceTrack(WhirlixController whirlix, CourseLand land) : Component, IPhysicsStep, IFrameUpdate
{
    private const float StripLength = 80;
    private const float BesideRoad = 9;
    private const float SpeedStepKmh = 20;

    /// <summary>
    /// The order counts: strip i starts at i * StripLength and belongs to digit key i + 1. Asphalt
    /// must stay first, as Register makes no patch for the first entry.
    /// </summary>
    private static readonly WhirlixSurfaceType[] Strips =
    [
        WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Grass, WhirlixSurfaceType.Sand, WhirlixSurfaceType.Dirt,
        WhirlixSurfaceType.Rock, WhirlixSurfaceType.Snow, WhirlixSurfaceType.Ice,
    ];

    private PlayerInput? input;
    private float speedKmh = 60;

    public static void Register(SceneManager scenes, int level) => scenes.Register("surfaces", async (root, _, _) =>
    {
        var (settings, content) = (root.World.Get<SettingsStore>(), root.World.Get<ContentStore>());
        // Skip comes after Select, so each patch keeps its index in Strips: grass is strip 1 and
        // reaches from 78 to 162.
        var data = PlainCourse.InColorsOf(level, StripLength * Strips.Length, content) with { Patches = [.. Strips.Select(PatchOf).Skip(1)] };
        var course = await Task.Run(() => CourseBuilder.Prepare(data, settings, content));
        var land = course.Instantiate("Course", root.Transform);
        // Stays inactive until its parts, services and track are in place.
        var whirlix = new SceneObject("Whirlix", root.Transform, active: false);
        // The land is switched on only once its stream controller knows whom to follow.
        land.GetInChildren<SegmentStreamController>(includeInactive: true)!.Subject = whirlix.Transform;
        land.IsActiveSelf = true;

        new WhirlixTemplate().Build(whirlix);
        var parts = settings.Get<UpgradeablePartsProfileSO>("WhirlixSettings/Spinner1_UpgradeableParts");
        whirlix.GetInChildren<UpgradeableShellVisuals>(includeInactive: true)!.Apply(parts, upgradeLevel: 6);
        var controller = whirlix.Require<WhirlixController>();
        controller.Services = new WhirlixServices
        {
            Surfaces = new WhirlixSurfaceSamplerFactory(settings.Get<GameSetttingsSO>()),
            Boosts = new PlayerBoostProvider(LevelSettingsSO.Load(settings), new IntParameter(1)),
        };
        whirlix.Add(new SurfaceTrack(controller, course.Land));
        whirlix.IsActiveSelf = true;
    });

    public void FrameUpdate()
    {
        if (input is null)
            return;

        // Up has no limit, while Down stops at one step: 60, 40, 20, 20.
        if (input.IsPressed(Key.Up))
            speedKmh += SpeedStepKmh;
        else if (input.IsPressed(Key.Down))
            speedKmh = MathF.Max(SpeedStepKmh, speedKmh - SpeedStepKmh);

        if (input.IsPressed(Key.B))
            whirlix.Boost.TryStartBoost(bypassAvailability: true);

        for (var i = 0; i < Strips.Length; i++)
        {
            if (input.IsPressed(Key.Digit1 + i))
                Begin(i);
        }
    }

    /// <summary>
    /// Steers by setting the velocity outright, so that the ground can't slow the whirlix down.
    /// </summary>
    public void PhysicsStep()
    {
        var place = Transform.Position;
        // At Z 170 this is 2, the sand; from 560 on it is 7, past the last strip, and the round
        // begins again.
        var strip = (int)(place.Z / StripLength);
        if (strip >= Strips.Length || !whirlix.IsSpinning)
        {
            Begin(0);
            return;
        }

        // Setting the velocity here would undo what the boost does to it.
        if (whirlix.Boost.IsBoostActive)
            return;

        var reach = UOf(strip) - place.X;
        var way = Vector3.Normalize(new Vector3(reach, 0, 12));
        whirlix.Body.Velocity = (way * Speed.ToMps(speedKmh)) with { Y = whirlix.VerticalSpeed };
    }

    protected override void OnCreated() => input = World.Find<PlayerInput>();

    protected override void OnStarted()
    {
        whirlix.Configure(null, 0, 0);
        Begin(0);
    }

    /// <summary>They overlap, or the land would show between them.</summary>
    private static GroundPatch PatchOf(WhirlixSurfaceType kind, int strip) =>
        new() { Kind = kind, FromZ = (strip * StripLength) - 2, ToZ = ((strip + 1) * StripLength) + 2, FromU = -60, ToU = 60 };

    /// <summary>The road is the only asphalt; everything else lies beside it.</summary>
    private static float UOf(int strip) => Strips[strip] == WhirlixSurfaceType.Asphalt ? 0 : BesideRoad;

    private void Begin(int strip)
    {
        whirlix.ResetRun();
        whirlix.ReturnToAttached();
        // Three metres in lies beyond the two that the strip before reaches over: sand begins at
        // 163, and the grass ends at 162.
        var (position, rotation) = land.PoseAt((strip * StripLength) + 3, UOf(strip));
        (whirlix.Body.Position, whirlix.Body.Rotation) = (position, rotation);
        whirlix.Body.Velocity = Vector3.UnitZ * Speed.ToMps(speedKmh);
        whirlix.Launch(Vector3.UnitZ);
        whirlix.Object.GetInChildren<WhirlixOnboardCamera>()!.Activate(position + new Vector3(0, 3.5f, -6.2f), Rotations.FromEuler(22, 0, 0), 62);
    }
}
