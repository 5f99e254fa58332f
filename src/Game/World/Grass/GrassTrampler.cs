using Game.World.Grass;

namespace TheOrvanel;

/// <summary>
/// Bends the blades around it aside, while it is enabled. Once it has passed they rise again by themselves. Up to
/// <see cref="TrampledGrass.MaximumTramplers"/> count at once.
/// </summary>
public sealed class GrassTrampler : Component
{
    public float TramplerRadius { get; set; } = 1;

    /// <summary>With more, blades already lie down at the rim of the radius.</summary>
    public float TrampleStrength { get; set; } = 6;

    /// <summary>How far blades lean at most, in radians.</summary>
    public float MaxTilt { get; set; } = 1;

    /// <summary>With 1 blades lean as a whole, with more only towards their tips.</summary>
    public float HeightMaskPower { get; set; } = 2;

    /// <summary>Part of their height that blades lose besides.</summary>
    public float SquashAmount { get; set; }

    protected override void OnEnabled() => TrampledGrass.Of(World).Add(this);

    protected override void OnDisabled() => TrampledGrass.Of(World).Remove(this);
}
