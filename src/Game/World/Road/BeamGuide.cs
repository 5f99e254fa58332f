using Kestrun.Whirlix;

namespace Kestrun.LevelDesign;

/// <summary>
/// Leads a whirlix along the beams of a bridge, as fast as it was. Nothing else is felt of them: they are so low that slow ones would be braked, and
/// fast ones would climb over.
/// </summary>
internal sealed class BeamGuide(BridgeDeck deck) : Component, IPhysicsStep
{
    /// <summary>From a beam to the middle of a whirlix that just doesn't touch it.</summary>
    private const float Room = 0.3f;

    /// <summary>Nobody comes nearer faster than this lets them, so they bend away smoothly.</summary>
    private const float SecondsToBeam = 0.1f;

    /// <summary>The sine of the angle at which somebody who is too near is led away, at most.</summary>
    private const float MostAway = 0.3f;

    /// <summary>Whoever is higher above the planks flies over the beams.</summary>
    private const float Height = 0.3f;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { IsSpinning: true, IsOnRail: false } whirlix || !IsOnDeck(whirlix.Body.Position))
            return;

        KeepOff(whirlix, -1);
        KeepOff(whirlix, 1);
    }

    private bool IsOnDeck(Vector3 at)
    {
        if (at.Z < deck.FromZ || at.Z >= deck.ToZ)
            return false;

        var row = deck.At(at.Z, 0);
        return at.X > row.Left && at.X < row.Right && MathF.Abs(at.Y - row.Y) < Height;
    }

    /// <param name="side">-1 left, 1 right.</param>
    private void KeepOff(WhirlixController whirlix, int side)
    {
        var (at, velocity) = (whirlix.Body.Position, whirlix.Velocity.Planar());
        var (z, speed) = (MathF.Floor(at.Z), velocity.Length());
        if (speed < 0.1f || !deck.HasBeam(z, z + 1, side))
            return;

        var (near, far) = deck.Border(z, z + 1, side, BridgeDeck.BeamWidth);
        var along = (far - near).Planar().NormalizedOrZero();
        var outwards = new Vector3(along.Z, 0, -along.X) * side;
        var gap = Vector3.Dot(near - at, outwards);
        var most = Math.Clamp((gap - Room) / (SecondsToBeam * speed), -MostAway, 1);
        if (gap < 0 || Vector3.Dot(velocity, outwards) <= most * speed)
            return;

        var forward = MathF.CopySign(MathF.Sqrt(1 - (most * most)), Vector3.Dot(velocity, along));
        whirlix.Body.Velocity = (((outwards * most) + (along * forward)) * speed) with { Y = whirlix.Velocity.Y };
    }
}
