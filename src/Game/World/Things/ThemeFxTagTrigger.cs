using Engine.Physics;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>Fills the air from where the whirlix enters its volume.</summary>
/// <param name="end">Of the whole stretch, along the course. On a rail the whirlix enters no other volume before.</param>
public sealed class ThemeFxTagTrigger(ThemeFx fx, float end) : Component, ITriggerListener
{
    /// <summary>The volume is turned with the road.</summary>
    private const float Margin = 4;

    public ThemeFx Fx => fx;

    public void TriggerEntered(Collider own, Collider other)
    {
        if (other.Body?.Object.Get<WhirlixController>() is not null)
            ThemeAir.Of(World).Current = this;
    }

    public bool Contains(Vector3 place) => place.Z > Transform.Position.Z - Margin && place.Z < end;
}
