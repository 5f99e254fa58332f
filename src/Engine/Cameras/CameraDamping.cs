namespace Engine.Cameras;

internal static class CameraDamping
{
    /// <summary>The part of a gap that closes in a step. Many short steps close as much as a long one.</summary>
    public static float Share(float damping, float delta) => damping <= 0 ? 1 : 1 - MathF.Pow(0.01f, delta / damping);
}
