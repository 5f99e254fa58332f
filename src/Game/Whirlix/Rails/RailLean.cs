namespace Kestrun.Whirlix;

/// <summary>How far a whirlix leans aside on a rail: as the stick wants and, when it is too slow, by itself.</summary>
public sealed class RailLean(SplineHandlingSO handling, Random random)
{
    private int tipSide;
    private float tipSeconds;

    /// <summary>Positive to the right.</summary>
    public float Degrees { get; private set; }

    /// <summary>Whether it is too much.</summary>
    public bool IsFalling => handling.LeanFallAngleDeg > 0 && MathF.Abs(Degrees) >= handling.LeanFallAngleDeg;

    /// <summary>How near it is to that: 0 as long as it stands well, 1 when it falls.</summary>
    public float Danger => handling.LeanFallAngleDeg > 0
        ? Numbers.InverseLerp(handling.LeanWarnAngleDeg, handling.LeanFallAngleDeg, MathF.Abs(Degrees))
        : 0;

    public void Reset() => (Degrees, tipSide) = (0, 0);

    /// <param name="push">Of the stick to the right, -1 to 1; 0 lets the whirlix stand up again.</param>
    /// <param name="isIntoBend">The rail turns to the side of the push.</param>
    public void Update(float speedKmh, float push, bool isIntoBend, float delta)
    {
        if (handling.LeanFallAngleDeg <= 0)
            return;

        if (handling.EnableLowSpeedAutoTip && speedKmh < handling.LowSpeedAutoTipThresholdKmh)
            Tip(delta);
        else
            tipSide = 0;

        var step = handling.LeanSensitivityDeg * delta;
        if (isIntoBend && handling.BendLeanDeg > 0)
            Degrees = Numbers.MoveTowards(Degrees, push * handling.BendLeanDeg, step);
        else if (push != 0)
            Degrees += push * step;
        else if (tipSide == 0)
            Degrees = Numbers.MoveTowards(Degrees, 0, step);
    }

    private void Tip(float delta)
    {
        if (tipSide == 0)
            (tipSide, tipSeconds) = (random.NextSingle() < 0.5f ? -1 : 1, 0);

        tipSeconds += delta;
        var part = Numbers.Clamp01(tipSeconds / MathF.Max(handling.LowSpeedAutoTipDurationSec, 0.01f));
        if (handling.LowSpeedAutoTipEase.Keys.Count > 0)
            part = Numbers.Clamp01(handling.LowSpeedAutoTipEase.At(part));

        var tipped = tipSide * handling.LeanFallAngleDeg * part;
        if (MathF.Abs(tipped) > MathF.Abs(Degrees) || Degrees * tipSide < 0)
            Degrees = tipped;
    }
}
