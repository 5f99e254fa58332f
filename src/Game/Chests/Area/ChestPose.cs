using Engine.Motion;

namespace SpinnerChest.Idle;

/// <summary>How the chest holds itself at a moment.</summary>
/// <param name="Lift">Metres above the podium.</param>
/// <param name="Stretch">Height as a factor; what it gains there it loses in width.</param>
/// <param name="LidDegrees">0 when shut.</param>
/// <param name="LeanDegrees">To its side.</param>
internal readonly record struct ChestPose(float Lift, float Stretch, float LidDegrees, float LeanDegrees)
{
    /// <summary>After the tap: light and coins burst out, on the chord of its sound.</summary>
    public const float BurstSeconds = 0.28f;

    /// <summary>After it has come, and again in each round of its waiting: it begins to rattle.</summary>
    public const float RattleSeconds = 1.2f;

    public const float WaitingRound = 3;

    private const float OpenDegrees = 72;

    private static readonly Curve ArrivalLift = new(new(0, 2.5f, 0, -5), new(0.3f, 0, -11, 2.4f), new(0.39f, 0.1f), new(0.48f, 0, -2.4f));
    private static readonly Curve ArrivalStretch = new(
        new(0, 1.1f), new(0.28f, 1.14f), new(0.36f, 0.8f), new(0.48f, 1.07f), new(0.6f, 0.97f), new(0.72f, 1));

    private static readonly Curve RattleLift = new(
        new(0.1f, 0, 0, 1.5f), new(0.2f, 0.08f), new(0.3f, 0, -1.5f), new(0.42f, 0, 0, 2.8f), new(0.56f, 0.2f), new(0.7f, 0, -2.8f));
    private static readonly Curve RattleStretch = new(
        new(0, 1), new(0.08f, 0.94f), new(0.2f, 1.03f), new(0.38f, 0.88f), new(0.52f, 1.08f),
        new(0.68f, 1.02f), new(0.77f, 0.88f), new(0.9f, 1.03f), new(1, 1));
    private static readonly Curve RattleLid = new(
        new(0.08f, 0), new(0.16f, 7), new(0.26f, 1), new(0.34f, 5), new(0.42f, 0), new(0.56f, 15), new(0.72f, 0), new(0.78f, 4), new(0.86f, 0));
    private static readonly Curve RattleLean = new(new(0.08f, 0), new(0.18f, 3), new(0.3f, -3), new(0.42f, 2), new(0.56f, -4), new(0.72f, 0));

    /// <summary>When its curves bring it down onto the podium, and how hard.</summary>
    private static readonly (float Seconds, float Force)[] ArrivalLandings = [(0.3f, 1), (0.48f, 0.35f)];
    private static readonly (float Seconds, float Force)[] RattleLandings = [(0.3f, 0.3f), (0.7f, 0.6f)];

    private static readonly Curve LeapLift = new(new(0.24f, 0, 0, 5), new(0.4f, 0.46f), new(0.58f, 0, -5));
    private static readonly Curve LeapStretch = new(
        new(0, 1), new(0.17f, 0.76f), new(0.22f, 0.78f), new(0.32f, 1.2f), new(0.46f, 1.02f),
        new(0.58f, 1.06f), new(0.66f, 0.82f), new(0.78f, 1.06f), new(0.88f, 0.98f), new(0.98f, 1));
    private static readonly Curve LeapLid = new(
        new(0, 0), new(0.08f, 5), new(0.13f, 2), new(0.2f, 8), new(0.24f, 5), new(0.37f, OpenDegrees + 26), new(0.5f, OpenDegrees - 13),
        new(0.62f, OpenDegrees + 7), new(0.72f, OpenDegrees - 3), new(0.82f, OpenDegrees));

    /// <summary>It drops onto the podium and breathes. Every now and then something inside wants out.</summary>
    public static ChestPose Waiting(float seconds)
    {
        var rattle = Numbers.Repeat(seconds - RattleSeconds, WaitingRound);
        var breath = 0.012f * MathF.Sin(seconds * 4.2f);
        return seconds < RattleSeconds
            ? new ChestPose(ArrivalLift.At(seconds), ArrivalStretch.At(seconds) + breath, 0, 0)
            : new ChestPose(RattleLift.At(rattle), RattleStretch.At(rattle) + breath, RattleLid.At(rattle), RattleLean.At(rattle));
    }

    /// <summary>How hard the waiting chest has come down between two moments; 0 when it has not.</summary>
    public static float LandingBetween(float last, float now)
    {
        var hasCome = now >= RattleSeconds;
        var start = hasCome ? now - Numbers.Repeat(now - RattleSeconds, WaitingRound) : 0;
        foreach (var (seconds, force) in hasCome ? RattleLandings : ArrivalLandings)
        {
            if (last < start + seconds && now >= start + seconds)
                return force;
        }

        return 0;
    }

    /// <summary>It crouches, trembles, leaps, and its lid flies open.</summary>
    public static ChestPose Opening(float seconds)
    {
        var tremble = seconds < BurstSeconds ? 2.2f * MathF.Sin(seconds * 75) : 0;
        return new ChestPose(LeapLift.At(seconds), LeapStretch.At(seconds), LeapLid.At(seconds), tremble);
    }

    public static ChestPose Lerp(ChestPose from, ChestPose to, float fraction) => new(
        Numbers.Lerp(from.Lift, to.Lift, fraction),
        Numbers.Lerp(from.Stretch, to.Stretch, fraction),
        Numbers.Lerp(from.LidDegrees, to.LidDegrees, fraction),
        Numbers.Lerp(from.LeanDegrees, to.LeanDegrees, fraction));
}
