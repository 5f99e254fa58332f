/*
 * Picks steering values by precedence: an override held in memory, then the row that the catalogue
 * finds for the remote config, then the handling. The two curvatures are overridden and cleared
 * independently. Settings for easing in use the same lookup, but know no override and do not fall
 * back on the handling.
 */
using RemoteConfig;

namespace Kestrun.Whirlix;

/// <summary>
/// How readily the velocity follows the stick: as a tuner has set it, else as the player's variant of the A/B test "movementAb"
/// says, else as the handling does.
/// </summary>
public interface IMovementAbSettingsResolver
{
    float GetPathTurnCurvature(WhirlixHandlingSO handling);

    float GetPathTurnCurvatureHighSpeed(WhirlixHandlingSO handling);

    bool HasPathTurnCurvatureOverride();

    bool HasPathTurnCurvatureHighSpeedOverride();

    void SetPathTurnCurvatureOverride(float curvature);

    void SetPathTurnCurvatureHighSpeedOverride(float curvature);

    void ClearPathTurnCurvatureOverride();

    void ClearPathTurnCurvatureHighSpeedOverride();
}

public sealed class MovementAbSettingsResolver(IRemoteConfig remote, MovementAbCatalogSO catalogue) : IMovementAbSettingsResolver
{
    /// <summary>
    /// These limits bind overrides only; values from the catalogue or the handling pass unclamped.
    /// </summary>
    private const float Least = 0.05f;
    private const float Most = 2;

    /// <summary>
    /// Null means no override, so that any number counts as one.
    /// </summary>
    private float? tuned;
    private float? tunedHighSpeed;

    /// <summary>
    /// The catalogue is asked again at each call, but only while no override is set.
    /// </summary>
    public float GetPathTurnCurvature(WhirlixHandlingSO handling) =>
        tuned ?? catalogue.FindVariantOrDefault(remote)?.PathTurnCurvature ?? handling.PathTurnCurvature;

    public float GetPathTurnCurvatureHighSpeed(WhirlixHandlingSO handling) =>
        tunedHighSpeed ?? catalogue.FindVariantOrDefault(remote)?.PathTurnCurvatureHighSpeed ?? handling.PathTurnCurvatureHighSpeed;

    public bool HasPathTurnCurvatureOverride() => tuned is not null;

    public bool HasPathTurnCurvatureHighSpeedOverride() => tunedHighSpeed is not null;

    /// <summary>
    /// Clamped before it is stored: 3 becomes 2, and 0 becomes 0.05 and still overrides. Only
    /// clearing gives the choice back to the catalogue.
    /// </summary>
    public void SetPathTurnCurvatureOverride(float curvature) => tuned = Math.Clamp(curvature, Least, Most);

    public void SetPathTurnCurvatureHighSpeedOverride(float curvature) => tunedHighSpeed = Math.Clamp(curvature, Least, Most);

    public void ClearPathTurnCurvatureOverride() => tuned = null;

    public void ClearPathTurnCurvatureHighSpeedOverride() => tunedHighSpeed = null;
}

/// <summary>Whether steering eases in, which is part of the same A/B test.</summary>
public interface ISteerInputRampSettingsProvider
{
    MovementAbSteerInputRampSettings GetSteerInputRampSettings();
}

public sealed class SteerInputRampSettingsProvider(IRemoteConfig remote, MovementAbCatalogSO catalogue) : ISteerInputRampSettingsProvider
{
    /// <summary>
    /// A row that switches easing off still hands on its duration and angle; Disabled stands in
    /// only when no row is found.
    /// </summary>
    public MovementAbSteerInputRampSettings GetSteerInputRampSettings() => catalogue.FindVariantOrDefault(remote) is { } row
        ? new MovementAbSteerInputRampSettings(row.SteerInputRampEnabled, row.SteerInputRampDurationSeconds, row.SteerInputRampDirectionChangeAngleDeg)
        : MovementAbSteerInputRampSettings.Disabled;
}
