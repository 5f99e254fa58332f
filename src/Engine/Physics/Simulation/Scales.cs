namespace Engine.Physics.Simulation;

/// <summary>Scales as shapes are made for them. Without rounding, every turn of a parent would change them a little.</summary>
internal static class Scales
{
    private const float Steps = 1e4f;

    public static Vector3 RoundedScale(this Transform transform) => Round(transform.LossyScale);

    public static Vector3 Round(Vector3 scale) => Vector3.Round(scale * Steps) / Steps;
}
