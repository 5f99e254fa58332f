using System.Text.Json;
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Tells obstacles from ground, and hits that break the whirlix apart from those that it survives.</summary>
public sealed class ImpactJudge(WhirlixMotion motion) : RunPart
{
    /// <summary>The hit that broke the whirlix in this run; null while nothing did.</summary>
    public CrashSite? Crash { get; private set; }

    /// <summary>Ground is whatever is upright enough, and less upright on the layers that are made of it.</summary>
    public static bool IsGroundLike(in Contact contact, WhirlixHandlingSO handling)
    {
        var isGround = GroundContacts.IsGroundLayer(contact.Other.Object.Layer, handling);
        if (contact.Points.IsEmpty)
            return isGround;

        var upright = handling.ImpactGroundNormalSkipDot;
        return MostUpright(contact.Points) >= (isGround ? MathF.Min(upright, 0.5f) : upright);
    }

    /// <summary>Whether a contact that has just begun breaks the whirlix; then it is the <see cref="Crash"/>.</summary>
    public bool IsBreaking(in Contact contact)
    {
        var handling = motion.Handling;
        var approach = ApproachVelocity(contact);
        var mayBreak = handling.EnableImpactDisassembly && IsObstacle(contact, handling);
        // Who tunes crashes wants to see all hits, also of what gives way.
        var isLogged = handling.LogImpactDisassemblyDiagnostics && !IsGroundLike(contact, handling);
        if ((!mayBreak && !isLogged) || approach.LengthSquared() < 1e-6f)
            return false;

        var impact = Impact.Measure(contact.Points, approach, motion.SpeedKmh);
        var decision = impact.Judge(handling);
        if (isLogged)
            GameLog.Info(Describe(contact, impact, decision));

        if (!mayBreak || decision is ImpactDecision.None or ImpactDecision.SpeedExempt or ImpactDecision.GrazeExempt)
            return false;

        Crash = CrashSite.Of(contact, approach, motion.Position);
        return true;
    }

    public override void Reset() => Crash = null;

    private static string Describe(in Contact contact, in Impact impact, ImpactDecision decision)
    {
        var (least, impulse) = (float.PositiveInfinity, 0f);
        foreach (var point in contact.Points)
            (least, impulse) = (MathF.Min(least, point.Normal.Y), impulse + MathF.Abs(point.Impulse));

        var upright = contact.Points.IsEmpty ? "n/a" : $"{least:F2}";
        return $"[Impact] {impact.ApproachKmh:F0} km/h approach (post {impact.PostImpactKmh:F0} km/h, "
            + $"loss~{impact.SpeedLossKmh:F0}), graze min~{impact.MinGrazeDeg:F0}° max~{impact.MaxGrazeDeg:F0}°, "
            + $"closure~{impact.ClosureMps:F1} m/s, decision={JsonNamingPolicy.KebabCaseLower.ConvertName($"{decision}")}, "
            + $"other={contact.Other.Object.Name} contacts={contact.Points.Length} minNy={upright} impulse={impulse:F2}";
    }

    private static float MostUpright(ReadOnlySpan<ContactPoint> points)
    {
        var most = -1f;
        foreach (var point in points)
            most = MathF.Max(most, point.Normal.Y);

        return most;
    }

    /// <summary>What gives way, such as a cone or a crate, never breaks the whirlix.</summary>
    private static bool IsObstacle(in Contact contact, WhirlixHandlingSO handling) =>
        contact.Other.Body is null or { IsKinematic: true }
        && LayerMask.Contains(handling.ImpactDisassemblyLayerMask, contact.Other.Object.Layer)
        && !IsGroundLike(contact, handling);

    private Vector3 ApproachVelocity(in Contact contact)
    {
        // The contact knows it too, but after the push of the same step; in the first step of a run only that is known.
        var approach = motion.StepEndVelocity.Planar();
        return approach.LengthSquared() > 1e-6f ? approach : contact.ApproachVelocity.Planar();
    }
}
