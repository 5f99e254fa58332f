using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix;
using QL.Haptic;
using QL.Sound;

namespace Environment.Props;

/// <summary>What has hit a crate.</summary>
/// <param name="From">The middle of the whirlix.</param>
/// <param name="IsLanding">It comes out of the air.</param>
public readonly record struct Blow(Vector3 From, Vector3 Velocity, bool IsLanding);

/// <summary>
/// Falls to pieces when a running whirlix touches it, or when the crate below it does. It is whole again when the next run is prepared,
/// unless it is to stay broken.
/// </summary>
/// <param name="shell">The whole crate.</param>
/// <param name="pieces">What it breaks into.</param>
public sealed class WhirlixBreakableCrate(SceneObject shell, IReadOnlyList<ModelNode> pieces) : Component, ITriggerListener
{
    /// <summary>From here on a crate that bursts takes those beside it along.</summary>
    private const float WholePileSpeedKmh = 30;

    private readonly Collider[] near = new Collider[16];
    private PhysicsWorld physics = null!;
    private Random random = null!;
    private SceneObject? boards;

    [Inject]
    public BrokenCratesPersistence? Broken { get; set; }

    /// <summary>Under which it stays broken for good. Empty for one that comes back.</summary>
    public string CrateId { get; init; } = "";

    public float MinSpeedKmh { get; init; }

    /// <summary>Its <see cref="CrateWall"/> lets in only those who are fast enough.</summary>
    public bool IsSolid { get; init; }

    public bool IsBroken => !shell.IsActiveSelf;

    private Vector3 Center => Transform.TransformPoint(new Vector3(0, Crate.Size / 2, 0));

    public void TriggerEntered(Collider own, Collider other)
    {
        if (IsBroken || other.IsTrigger || other.Body?.Object.Get<WhirlixController>() is not { } whirlix || !whirlix.Phase.IsMoving()
            || (!IsSolid && whirlix.GetPlanarSpeedKmh() < MinSpeedKmh))
        {
            return;
        }

        PropEffects.Of(World).Flash.EmitAt((whirlix.Center + Center) / 2, 1, whirlix.Velocity);
        Break(new Blow(whirlix.Center, whirlix.Velocity, whirlix.IsLandingColliderActive));
    }

    public void Break(Blow blow)
    {
        if (IsBroken)
            return;

        shell.IsActiveSelf = false;
        // A win has already moved the player's records on to the next level.
        if (CrateId.Length > 0 && CurrentWhirlix.Instance.Phase != WhirlixPhase.Win)
            Broken?.MarkBroken(CrateId);

        // Heard also while its tile sleeps.
        CurrentWhirlix.Instance.RunReset += Restore;
        HapticService.PlayPreset(HapticPresetId.CrateBreakMedium);
        // A pile that breaks at once clatters.
        SoundService.Play(SoundPresetId.CrateBreak);
        PropEffects.Of(World).Dust.EmitAt(Center, 6, blow.Velocity * 0.25f);
        boards = World.Build("Boards", Transform, target => target.Add(new CrateBoards(this, pieces, blow, random)));
    }

    /// <summary>Nothing stays in the air when the crate below it is gone, and a hard hit goes through the whole pile.</summary>
    internal void PassOn(Blow blow)
    {
        var isHard = Speed.ToKmh(blow.Velocity.Length()) >= WholePileSpeedKmh;
        var (place, size) = isHard
            ? (Center, new Vector3(Crate.Size * 0.75f))
            : (Center + new Vector3(0, Crate.Size * 0.6f, 0), new Vector3(Crate.Size * 0.45f, 0.05f, Crate.Size * 0.45f));
        var count = physics.OverlapBox(place, size, Transform.Rotation, near, LayerMask.Of(Object.Layer));
        for (var i = 0; i < count; i++)
        {
            if (near[i].Object.Get<WhirlixBreakableCrate>() is { } crate && (crate.StandsOn(this) || crate.GivesWayTo(blow)))
                crate.Break(blow);
        }
    }

    protected override void OnCreated()
    {
        physics = World.Get<PhysicsWorld>();
        random = World.NewRandom();
        if (CrateId.Length > 0 && Broken?.IsBroken(CrateId) == true)
            Object.Destroy();
    }

    protected override void OnDestroyed() => CurrentWhirlix.Instance.RunReset -= Restore;

    private bool StandsOn(WhirlixBreakableCrate other) => Center.Y > other.Center.Y + (Crate.Size / 2);

    private bool GivesWayTo(Blow blow) => Speed.ToKmh(blow.Velocity.Planar().Length()) >= MinSpeedKmh;

    private void Restore()
    {
        CurrentWhirlix.Instance.RunReset -= Restore;
        boards.OrNull()?.Destroy();
        if (CrateId.Length > 0)
            Object.Destroy();
        else
            shell.IsActiveSelf = true;
    }
}
