using Engine.Graphics;

namespace Engine.Cameras;

/// <summary>What a <see cref="VirtualCamera"/> sets on the real one besides its pose; the angle is vertical.</summary>
public readonly record struct Lens(float FieldOfView = 60, float Near = 0.3f, float Far = 1000)
{
    public Lens() : this(60)
    {
    }

    internal static Lens Of(Camera camera) => new(camera.FieldOfView, camera.Near, camera.Far);

    internal static Lens Lerp(Lens from, Lens to, float fraction) => new(
        Numbers.Lerp(from.FieldOfView, to.FieldOfView, fraction),
        Numbers.Lerp(from.Near, to.Near, fraction),
        Numbers.Lerp(from.Far, to.Far, fraction));

    internal void Apply(Camera camera) => (camera.FieldOfView, camera.Near, camera.Far) = (FieldOfView, Near, Far);
}
