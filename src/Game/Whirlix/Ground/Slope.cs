namespace Kestrun.Whirlix;

/// <summary>How steep the ground is and which way it falls. Level ground falls nowhere.</summary>
public readonly record struct Slope(float Degrees, Vector3 Downhill)
{
    public static Slope Of(Vector3 groundNormal)
    {
        var down = (-Vector3.UnitY).ProjectOnPlane(groundNormal);
        return new Slope(
            Vectors.AngleBetween(groundNormal, Vector3.UnitY),
            down.LengthSquared() < 1e-8f ? Vector3.Zero : Vector3.Normalize(down));
    }

    public bool IsAtLeast(float degrees) => Downhill != Vector3.Zero && Degrees >= degrees;
}
