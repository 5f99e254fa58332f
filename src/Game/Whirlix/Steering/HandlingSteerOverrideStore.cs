namespace Kestrun.Whirlix;

/// <summary>What a developer tries in place of the usual steering, from the next physics step on. Null leaves a value as it is.</summary>
public sealed class HandlingSteerOverrideStore
{
    public const float LeastCurvature = 0.05f;
    public const float MostCurvature = 2;
    public const float LeastMidStick = 0.05f;
    public const float MostMidStick = 0.5f;

    public float? PathTurnCurvature
    {
        get;
        set => field = Clamp(value, LeastCurvature, MostCurvature);
    }

    public float? PathTurnCurvatureHighSpeed
    {
        get;
        set => field = Clamp(value, LeastCurvature, MostCurvature);
    }

    public float? SteerAngleMidStickFraction
    {
        get;
        set => field = Clamp(value, LeastMidStick, MostMidStick);
    }

    public bool AnyOverride => (PathTurnCurvature ?? PathTurnCurvatureHighSpeed ?? SteerAngleMidStickFraction) is not null;

    public void ClearAll() => PathTurnCurvature = PathTurnCurvatureHighSpeed = SteerAngleMidStickFraction = null;

    private static float? Clamp(float? value, float least, float most) => value is { } number ? Math.Clamp(number, least, most) : null;
}
