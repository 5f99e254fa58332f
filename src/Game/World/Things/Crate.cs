using Engine.Content;
using Engine.Physics;
using Game.World.Courses;
using Game.World.Things;
using Kestrun.Whirlix;
using QL.Haptic;
using QL.Sound;

namespace Environment.Props;

/// <summary>A wooden crate, which the whirlix smashes without losing speed.</summary>
public sealed record Crate : CourseThing
{
    public const float Size = 0.8f;

    private const string Model = "props/Crate";

    protected override string IdPrefix => "crate";

    public override void Prepare(ContentStore content) => content.Load<Model>(Model);

    public override void Build(SceneObject target, CourseGround ground)
    {
        var model = target.World.Get<ContentStore>().Load<Model>(Model);
        var shell = model.Find("Shell")!.Instantiate(target.Transform);
        target.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0, Size / 2, 0), Size = new Vector3(Size) });
        target.Add(new WhirlixBreakableCrate(shell, [.. model.Root.Children.Where(part => part.Name.StartsWith("MDL_Crate.", StringComparison.Ordinal))]));
    }
}

/// <summary>Crates on top of each other, one less in each layer. A single one is a stack of one layer.</summary>
public sealed record CrateStack : CourseEntry
{
    private const float Spacing = 0.9f;

    public int Layers { get; init; } = 3;

    public override IEnumerable<CourseThing> Things(CourseGround ground)
    {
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
                };
            }
        }
    }
}

/// <summary>Falls to pieces when a running whirlix touches it, and is whole again when the next run is prepared.</summary>
/// <param name="shell">The whole crate.</param>
/// <param name="pieces">What it breaks into.</param>
public sealed class WhirlixBreakableCrate(SceneObject shell, IReadOnlyList<ModelNode> pieces) : Component, ITriggerListener, IFrameUpdate
{
    private const float PieceMass = 0.3f;
    private const float ScatterImpulse = 8;
    private const float ScatterTorqueDegrees = 45;
    private const float ScatterDirectionRandomness = 0.45f;
    private const float ExplosionUpwardBias = 0.35f;
    private const float ExplosionScaleAtRest = 0.25f;
    private const float ExplosionScaleMaxSpeedKmh = 100;
    private const float ScatterCleanupDelay = 4;

    private readonly List<SceneObject> scattered = [];
    private Random random = null!;
    private float secondsSinceBreak;

    public bool IsBroken => !shell.IsActiveSelf;

    public void TriggerEntered(Collider own, Collider other)
    {
        if (!IsBroken && !other.IsTrigger && other.Body?.Object.Get<WhirlixController>() is { } whirlix && whirlix.Phase.IsMoving())
            Break(whirlix);
    }

    public void FrameUpdate()
    {
        if (!IsBroken)
            return;

        secondsSinceBreak += World.Clock.Delta;
        if (secondsSinceBreak > ScatterCleanupDelay)
            CleanUp();

        // Asked for instead of heard: a tile that sleeps at the reset hears nothing.
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true })
            Restore();
    }

    protected override void OnCreated() => random = World.NewRandom();

    private void Break(WhirlixController whirlix)
    {
        shell.IsActiveSelf = false;
        secondsSinceBreak = 0;
        HapticService.PlayPreset(HapticPresetId.CrateBreakMedium);
        // A pile that breaks at once clatters.
        SoundService.Play(SoundPresetId.CrateBreak, pitch: float.Lerp(0.85f, 1.15f, random.NextSingle()));
        var force = ScatterImpulse * Numbers.Lerp(ExplosionScaleAtRest, 1, whirlix.GetPlanarSpeedKmh() / ExplosionScaleMaxSpeedKmh);
        foreach (var piece in pieces)
            Scatter(piece, force);
    }

    private void Scatter(ModelNode piece, float force)
    {
        var part = piece.Instantiate(Transform, active: false);
        // They fall to the ground and are in nobody's way.
        part.Add(new BoxCollider
        {
            Center = piece.Mesh!.Bounds.Center,
            Size = piece.Mesh.Bounds.Size,
            ExcludeLayers = ~LayerMask.Of(Layers.Environment, Layers.Ramp),
        });
        var body = part.Add(new RigidBody { Mass = PieceMass, LinearDamping = 0.35f, AngularDamping = 2.5f });
        part.IsActiveSelf = true;
        scattered.Add(part);

        var middle = Transform.Position + new Vector3(0, Crate.Size / 2, 0);
        var outwards = (part.Transform.Position - middle).NormalizedOrZero() + (random.NextDirection() * ScatterDirectionRandomness);
        body.ChangeVelocity((outwards + new Vector3(0, ExplosionUpwardBias, 0)).NormalizedOrZero() * force);
        body.ChangeAngularVelocity(random.NextDirection() * float.DegreesToRadians(ScatterTorqueDegrees));
    }

    private void CleanUp()
    {
        foreach (var piece in scattered)
            piece.Destroy();

        scattered.Clear();
    }

    private void Restore()
    {
        CleanUp();
        shell.IsActiveSelf = true;
    }
}
