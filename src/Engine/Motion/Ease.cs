namespace Engine.Motion;

/// <summary>How a tween spreads its way over its time. Settings files store the number, so numbers never change.</summary>
public enum Ease
{
    /// <summary>Means <see cref="OutQuad"/>.</summary>
    Unset = 0,
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,

    /// <summary>There and back as often as the overshoot says: 3 ends at the target, 2 at the start.</summary>
    Flash = 32,
    InFlash = 33,
    OutFlash = 34,
    InOutFlash = 35,
}

public static partial class Easing
{
    /// <summary>How far Back eases go beyond the end: a tenth of the way.</summary>
    public const float DefaultOvershoot = 1.70158f;

    private const float ElasticPeriod = 0.3f;

    /// <summary>The share of the way that is done after a share of the time. Both run from 0 to 1; some eases leave that range on the way.</summary>
    public static float At(Ease ease, float time, float overshoot = DefaultOvershoot) => ease switch
    {
        Ease.Unset => Out(Ease.InQuad, time, overshoot),
        Ease.Linear => time,
        Ease.Flash => Flash(time, overshoot),
        Ease.InFlash => Flash(time * time, overshoot),
        Ease.OutFlash => Flash(time * (2 - time), overshoot),
        Ease.InOutFlash => Flash(InOut(Ease.InQuad, time, overshoot), overshoot),
        _ => Family(ease, time, overshoot),
    };

    /// <summary>From <see cref="Ease.InSine"/> on, eases come in threes: in, out, both.</summary>
    private static float Family(Ease ease, float time, float overshoot)
    {
        var place = (int)ease - (int)Ease.InSine;
        var inward = (Ease)((int)Ease.InSine + (place / 3 * 3));
        return (place % 3) switch
        {
            0 => In(inward, time, overshoot),
            1 => Out(inward, time, overshoot),
            _ => InOut(inward, time, inward == Ease.InBack ? overshoot * 1.525f : overshoot),
        };
    }

    private static float Out(Ease inward, float time, float overshoot) => 1 - In(inward, 1 - time, overshoot);

    private static float InOut(Ease inward, float time, float overshoot) => time < 0.5f
        ? In(inward, time * 2, overshoot) / 2
        : 1 - (In(inward, 2 - (time * 2), overshoot) / 2);

    private static float In(Ease inward, float t, float overshoot) => inward switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(MathF.Max(0, 1 - (t * t))),
        Ease.InElastic => InElastic(t),
        Ease.InBack => t * t * (((overshoot + 1) * t) - overshoot),
        Ease.InBounce => 1 - OutBounce(1 - t),
        _ => throw new ArgumentOutOfRangeException(nameof(inward), inward, "There is no such ease."),
    };

    private static float InElastic(float t) => t is <= 0 or >= 1
        ? t
        : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - (ElasticPeriod / 4)) * MathF.Tau / ElasticPeriod);

    private static float OutBounce(float t)
    {
        const float width = 2.75f;
        const float height = 7.5625f;
        return (t * width) switch
        {
            < 1f => height * t * t,
            < 2f => Arc(t - (1.5f / width), 0.75f),
            < 2.5f => Arc(t - (2.25f / width), 0.9375f),
            _ => Arc(t - (2.625f / width), 0.984375f),
        };

        static float Arc(float fromPeak, float low) => (height * fromPeak * fromPeak) + low;
    }

    private static float Flash(float time, float overshoot)
    {
        var way = time * MathF.Max(1, MathF.Truncate(overshoot));
        var odd = way % 2;
        return odd <= 1 ? odd : 2 - odd;
    }
}
