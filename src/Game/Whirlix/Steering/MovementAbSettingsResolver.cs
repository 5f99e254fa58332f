using RemoteConfig;

namespace Kestrun.Whirlix;

/// <summary>
/// How readily the velocity follows the stick: as a developer tries it, else as the player's variant of the A/B test "movementAb"
/// says, else as the handling does.
/// </summary>
public interface IMovementAbSettingsResolver
{
    HandlingSteerOverrideStore Overrides { get; }

    float GetPathTurnCurvature(WhirlixHandlingSO handling);

    float GetPathTurnCurvatureHighSpeed(WhirlixHandlingSO handling);
}

public sealed class MovementAbSettingsResolver(IRemoteConfig remote, MovementAbCatalogSO catalogue) : IMovementAbSettingsResolver
{
    public HandlingSteerOverrideStore Overrides { get; } = new();

    public float GetPathTurnCurvature(WhirlixHandlingSO handling) =>
        Overrides.PathTurnCurvature ?? catalogue.FindVariantOrDefault(remote)?.PathTurnCurvature ?? handling.PathTurnCurvature;

    public float GetPathTurnCurvatureHighSpeed(WhirlixHandlingSO handling) =>
        Overrides.PathTurnCurvatureHighSpeed
            ?? catalogue.FindVariantOrDefault(remote)?.PathTurnCurvatureHighSpeed
            ?? handling.PathTurnCurvatureHighSpeed;
}

/// <summary>Whether steering eases in, which is part of the same A/B test.</summary>
public interface ISteerInputRampSettingsProvider
{
    MovementAbSteerInputRampSettings GetSteerInputRampSettings();
}

public sealed class SteerInputRampSettingsProvider(IRemoteConfig remote, MovementAbCatalogSO catalogue) : ISteerInputRampSettingsProvider
{
    public MovementAbSteerInputRampSettings GetSteerInputRampSettings() => catalogue.FindVariantOrDefault(remote) is { } row
        ? new MovementAbSteerInputRampSettings(
            row.SteerInputRampEnabled, row.SteerInputRampDurationSeconds, row.SteerInputRampDirectionChangeAngleDeg)
        : MovementAbSteerInputRampSettings.Disabled;
}
