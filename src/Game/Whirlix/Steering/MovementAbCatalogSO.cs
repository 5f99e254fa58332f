using Engine.Content;
using RemoteConfig;

namespace Kestrun.Whirlix;

/// <summary>How the whirlix steers in one variant. Curvatures are as in <see cref="WhirlixHandlingSO"/>.</summary>
public sealed record VariantMovementSettings : IVariantRow
{
    public string Variant { get; init; } = MovementAbCatalogSO.Standard;

    [From(0.05, to: 2)]
    public float PathTurnCurvature { get; init; } = 0.4f;

    [From(0.05, to: 2)]
    public float PathTurnCurvatureHighSpeed { get; init; } = 0.4f;

    public bool SteerInputRampEnabled { get; init; }

    public float SteerInputRampDurationSeconds { get; init; } = 0.3f;

    public float SteerInputRampDirectionChangeAngleDeg { get; init; } = 30;
}

/// <summary>The variants of "movementAb". One without a row steers as the handling says.</summary>
[SettingsFile("WhirlixSettings/MovementAbCatalog")]
public sealed record MovementAbCatalogSO
{
    public const string Standard = "MOVEMENT_DEF";

    public IReadOnlyList<VariantMovementSettings> Variants { get; init; } = [];

    public VariantMovementSettings? FindVariantOrDefault(IRemoteConfig remote) =>
        Variants.FindVariantOrDefault(remote.GetString("movementAb"), Standard);
}
