using Engine.Content;

namespace TheOrvanel;

/// <summary>Cuts the grass on its way, while it is enabled.</summary>
public sealed class GrassCutter : Component, ILateUpdate
{
    private Vector3 last;

    public GrassCutterSettings Settings { get; init; } = new();

    public void LateUpdate()
    {
        var position = Transform.Position;
        if (position != last)
            GrassManager.CutEverywhere(last, position, Settings.CutterRadius);

        last = position;
    }

    protected override void OnEnabled() => last = Transform.Position;
}

public sealed record GrassCutterSettings
{
    /// <summary>In metres, to each side.</summary>
    [From(0)]
    public float CutterRadius { get; init; } = 1;

    /// <summary>So near to grass, a whirlix is heard, felt and seen to mow.</summary>
    [From(0)]
    public float CuttingDetectRadius { get; init; } = 2.5f;

    /// <summary>Bits that fly off each tuft. With 0.3 they fly off some of them only.</summary>
    [From(0, to: 100)]
    public float ParticlesPerTuft { get; init; } = 1;

    /// <summary>Ears and petals, where the plant has any.</summary>
    [From(0, to: 100)]
    public float HeadParticlesPerTuft { get; init; } = 0.9f;
}
