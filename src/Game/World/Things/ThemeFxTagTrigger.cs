using Engine.Physics;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>Fills the air while the whirlix is within its volume.</summary>
/// <param name="length">Of the volume, along the course.</param>
public sealed class ThemeFxTagTrigger(ThemeFx fx, float length) : Component, ITriggerListener
{
    /// <summary>The next volume may begin a little later than this one ends, where the road bends.</summary>
    private const float Margin = 4;

    public ThemeFx Fx => fx;

    public void TriggerEntered(Collider own, Collider other)
    {
        if (other.Body?.Object.Get<WhirlixController>() is not null)
            ThemeAir.Of(World).Current = this;
    }

    public bool Contains(Vector3 place) => Transform.InverseTransformPoint(place).Z is > -Margin and var z && z < length + Margin;
}
