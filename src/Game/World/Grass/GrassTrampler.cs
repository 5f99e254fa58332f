using Engine.Content;
using Game.World.Grass;

namespace TheOrvanel;

/// <summary>
/// Bends the blades around it aside, while it is enabled. Once it has passed they rise again by themselves. Up to
/// <see cref="TrampledGrass.MaximumTramplers"/> count at once.
/// </summary>
public sealed class GrassTrampler : Component
{
    public GrassTramplerSettings Settings { get; init; } = new();

    protected override void OnEnabled() => TrampledGrass.Of(World).Add(this);

    protected override void OnDisabled() => TrampledGrass.Of(World).Remove(this);
}

public sealed record GrassTramplerSettings
{
    /// <summary>In metres.</summary>
    [From(0.01)]
    public float TramplerRadius { get; init; } = 1;

    /// <summary>With more, blades already lie down at the rim of the radius.</summary>
    [From(0)]
    public float TrampleStrength { get; init; } = 6;

    /// <summary>How far blades lean at most, in radians.</summary>
    public float MaxTilt { get; init; } = 1;

    /// <summary>With 1 blades lean as a whole, with more only towards their tips.</summary>
    [From(0)]
    public float HeightMaskPower { get; init; } = 2;

    /// <summary>Part of their height that blades lose besides.</summary>
    [From(0, to: 1)]
    public float SquashAmount { get; init; }
}
