using Jitter2.Dynamics;

namespace Engine.Physics.Simulation;

/// <summary>
/// Lets fast bodies slide from one mesh to the next and from ground onto a road. An edge that lies flush in a face which
/// the body touches as well is no obstacle, so its contact is dropped.
/// </summary>
internal sealed class JointWelder(ProxyTable proxies)
{
    /// <summary>Steps up to this height, in metres, count as flush.</summary>
    public const float HighestLedge = 0.055f;

    private readonly Touch[] touches = new Touch[64];
    private int count;

    public void Weld(BodyMotion body)
    {
        count = 0;
        var hasEdges = false;
        foreach (var arbiter in body.Handle.Contacts)
            hasEdges |= Collect(arbiter, body);

        for (var i = 0; i < count && hasEdges; i++)
        {
            if (!touches[i].IsFace && IsFlush(touches[i]))
                ContactSlots.Drop(ref touches[i].Arbiter.Handle.Data, touches[i].Slot);
        }
    }

    /// <returns>Whether the contact has a point on an edge.</returns>
    private bool Collect(Arbiter arbiter, BodyMotion body)
    {
        ref var data = ref arbiter.Handle.Data;
        if (!proxies.TryFind(data.Key, out var first, out var second))
            return false;

        var triangle = first as MeshTriangle ?? second as MeshTriangle;
        if (triangle is null && first is not GroundTile)
            return false;

        var isSecond = arbiter.Body2 == body.Handle;
        var hasEdges = false;
        for (var i = 0; i < ContactSlots.Count && count < touches.Length; i++)
        {
            if (!ContactSlots.IsUsed(data, i))
                continue;

            ref var slot = ref ContactSlots.Slot(ref data, i);
            var normal = (Vector3)slot.Normal * (isSecond ? 1 : -1);
            var isFace = triangle is null || triangle.IsFaceNormal(normal);
            Vector3 point = isSecond ? arbiter.Body1.Position + slot.RelativePosition1 : arbiter.Body2.Position + slot.RelativePosition2;
            touches[count++] = new Touch(point, normal, isFace, arbiter, i);
            hasEdges |= !isFace;
        }

        return hasEdges;
    }

    private bool IsFlush(in Touch edge)
    {
        foreach (ref readonly var face in touches.AsSpan(0, count))
        {
            if (face.IsFace && Vector3.Dot(edge.Normal, face.Normal) > 0.2f
                && MathF.Abs(Vector3.Dot(edge.Point - face.Point, face.Normal)) < HighestLedge)
            {
                return true;
            }
        }

        return false;
    }

    private readonly record struct Touch(Vector3 Point, Vector3 Normal, bool IsFace, Arbiter Arbiter, int Slot);
}
