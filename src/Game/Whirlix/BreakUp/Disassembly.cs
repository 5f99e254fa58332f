using Engine.Graphics;
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Lets the parts of the model fly off as bodies of their own, and puts them back exactly where they were. While the
/// whirlix is whole, its parts are only there to be seen.
/// </summary>
public sealed class Disassembly(WhirlixMotion motion, Transform whirlix, Random random) : RunPart
{
    /// <summary>Steps of it never meet, and however many there are, they leave no gap.</summary>
    private const float GoldenAngle = 2.4f;

    private readonly List<Piece> pieces = [];
    private readonly List<Renderer> hidden = [];

    public bool IsBroken { get; private set; }

    /// <summary>All the room that the pieces take up.</summary>
    public Bounds Room
    {
        get
        {
            var room = Bounds.Empty;
            foreach (var piece in pieces)
            {
                if (piece.Look.Exists())
                    room = room.Include(piece.Look.Bounds);
            }

            return room.IsEmpty ? new Bounds(whirlix.Position, whirlix.Position) : room;
        }
    }

    private Transform? Parts => whirlix.Find("UpgradeableParts") ?? whirlix.Find("SpinningParts");

    /// <summary>Breaks the model apart. False when it has no parts; then the whirlix stays whole.</summary>
    /// <param name="direction">Where the pieces fly; null or zero for anywhere.</param>
    /// <param name="velocity">What they keep of the whirlix; null for the speed that it has.</param>
    /// <param name="settings">The force of it.</param>
    public bool Break(Vector3? direction, Vector3? velocity, in WhirlixDisassemblyScatterSettings settings)
    {
        if (IsBroken)
            return false;

        if (Parts is not { } parts)
        {
            GameLog.Warning("[Whirlix] The model has no 'UpgradeableParts'; it can't break apart.");
            return false;
        }

        IsBroken = true;
        var ahead = direction.GetValueOrDefault().NormalizedOrZero();
        var kept = ahead == Vector3.Zero ? velocity ?? motion.Velocity : ahead * (velocity?.Length() ?? SpeedBefore());
        if (ahead == Vector3.Zero)
            ahead = random.NextDirection();

        // All round, or chance would throw them on a heap now and then.
        var aside = random.NextSingle() * MathF.Tau;
        foreach (var piece in PartsHierarchy.FindPieces(parts))
        {
            var (sin, cos) = MathF.SinCos(aside += GoldenAngle);
            Scatter(piece, ahead + (new Vector3(sin, 0, cos) * settings.DirectionRandomness), kept, settings);
        }

        HideRest(parts);
        return true;
    }

    /// <summary>Lets the pieces sink slowly and come to rest.</summary>
    public void Sink(WhirlixUnderwaterDisassemblySO water, float surfaceHeight)
    {
        foreach (var piece in pieces)
            piece.Object.Add(new UnderwaterPieceSettler { Water = water, SurfaceHeight = surfaceHeight });
    }

    public override void Reset()
    {
        foreach (var piece in pieces)
            PutBack(piece);

        foreach (var renderer in hidden)
        {
            if (renderer.Exists())
                renderer.Enabled = true;
        }

        pieces.Clear();
        hidden.Clear();
        IsBroken = false;
    }

    /// <summary>Takes the colliders and bodies of newly fitted parts out of the simulation.</summary>
    public void MakePartsVisualOnly()
    {
        if (!IsBroken && Parts is { } parts)
            MakePartVisualOnly(parts.Object);
    }

    /// <summary>For a whirlix that goes away while its pieces lie around.</summary>
    public void DestroyPieces()
    {
        foreach (var piece in pieces)
        {
            if (piece.Object.Exists())
                piece.Object.Destroy();
        }

        pieces.Clear();
    }

    private static void MakePartVisualOnly(SceneObject part)
    {
        foreach (var collider in part.GetAllInChildren<Collider>(includeInactive: true))
            collider.Enabled &= collider.IsTrigger;

        foreach (var body in part.GetAllInChildren<RigidBody>(includeInactive: true))
            body.DestroyNow();
    }

    /// <summary>What breaks the whirlix has often taken its speed already.</summary>
    private float SpeedBefore() => motion.StepEndVelocity.Planar().Length() is > 1e-3f and var speed ? speed : motion.Velocity.Length();

    private void Scatter(SceneObject part, Vector3 direction, Vector3 velocity, in WhirlixDisassemblyScatterSettings settings)
    {
        var at = part.Transform;
        pieces.Add(new Piece(part, part.GetInChildren<MeshRenderer>(), at.Parent, at.LocalPosition, at.LocalRotation, at.LocalScale));
        at.SetParent(null);

        var body = part.GetOrAdd<RigidBody>();
        body.Mass = settings.PieceMass;
        body.LinearDamping = settings.LinearDamping;
        body.AngularDamping = settings.AngularDamping;
        body.Velocity = velocity * settings.InheritVelocityScale;
        body.AngularVelocity = motion.Body.AngularVelocity * settings.InheritVelocityScale;
        body.IsContinuous = true;
        if (part.GetInChildren<Collider>(includeInactive: true) is null)
            AddBox(part);

        foreach (var collider in part.GetAllInChildren<Collider>(includeInactive: true))
        {
            // Parts sit within each other. If they felt that, they would hold on to each other instead of flying.
            collider.ExcludeLayers = LayerMask.Of(collider.Object.Layer);
            collider.Enabled = true;
        }

        var push = direction - (Vector3.UnitY * settings.DownwardBias);
        body.ChangeVelocity(push.NormalizedOrZero() * settings.Impulse);
        body.ChangeAngularVelocity(random.NextDirection() * float.DegreesToRadians(settings.Torque));
    }

    /// <summary>Most parts are only drawn. A box around one is all that it needs to tumble over the ground.</summary>
    private static void AddBox(SceneObject part)
    {
        if (part.GetInChildren<MeshRenderer>(includeInactive: true) is { Mesh: { } mesh } renderer)
            renderer.Object.Add(new BoxCollider { Center = mesh.Bounds.Center, Size = mesh.Bounds.Size });
    }

    private void HideRest(Transform parts)
    {
        parts.Object.CollectInChildren(hidden);
        hidden.RemoveAll(static renderer => !renderer.Enabled);
        foreach (var renderer in hidden)
            renderer.Enabled = false;
    }

    private void PutBack(in Piece piece)
    {
        if (!piece.Object.Exists())
            return;

        piece.Object.Get<UnderwaterPieceSettler>()?.DestroyNow();
        MakePartVisualOnly(piece.Object);
        if ((piece.Parent?.Object.Exists() == true ? piece.Parent : Parts) is not { } parent)
            return;

        piece.Object.Transform.SetParent(parent, keepWorldPose: false);
        piece.Object.Transform.SetLocalPose(piece.Position, piece.Rotation);
        piece.Object.Transform.LocalScale = piece.Scale;
    }

    private readonly record struct Piece(
        SceneObject Object, MeshRenderer? Look, Transform? Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale);
}
