namespace Kestrun.Whirlix;

/// <summary>How readily the velocity follows the stick, when an experiment or a tuner decides it.</summary>
public interface IMovementAbSettingsResolver
{
    float GetPathTurnCurvature(WhirlixHandlingSO handling);

    float GetPathTurnCurvatureHighSpeed(WhirlixHandlingSO handling);
}

public interface ISteerInputRampSettingsProvider
{
    MovementAbSteerInputRampSettings GetSteerInputRampSettings();
}
