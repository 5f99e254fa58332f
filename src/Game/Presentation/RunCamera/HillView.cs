using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Where a hill before the whirlix would fill the picture, the camera looks up to its crest. Under one that is too high for that, it
/// also turns to where the course leads.
/// </summary>
internal sealed class HillView(WhirlixController whirlix, Skyline skyline, WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>Land up to so high leaves some sky in the usual picture.</summary>
    private const float UsualDegrees = 4;

    private const float MostDegreesUp = 22;
    private const float StepAside = 15;

    /// <summary>Farther aside, the player would no longer see what he runs into.</summary>
    private const float MostAside = 60;

    private const float EyeHeight = 2.5f;
    private const float CameraDistance = 6;

    /// <summary>A fast whirlix would be up there before the camera.</summary>
    private const float ForesightSeconds = 0.4f;

    /// <summary>One that is faster leaves the cliff behind.</summary>
    private const float SlowKmh = 30;
    private const float CliffDegrees = 22;
    private const float StepBelowCliff = 5;

    private const float UpSeconds = 0.3f;
    private const float AsideSeconds = 0.4f;

    private Damped up;
    private Damped aside;

    /// <summary>By how much the camera looks up, in degrees.</summary>
    public float Up => MathF.Max(up.Value, 0);

    /// <summary>How far it turns to the right.</summary>
    public float Aside => aside.Value;

    /// <param name="yaw">Where the camera would look.</param>
    /// <param name="delta">Seconds since the last picture.</param>
    public void Update(float yaw, float delta)
    {
        var (upwards, turn) = handling.LooksPastHills ? FindWayPast(yaw) : default;
        up.Follow(handling.PitchFollowsWhirlix ? upwards : 0, UpSeconds, delta);
        aside.Follow(turn, AsideSeconds, delta);
    }

    public void Reset()
    {
        skyline.FindLand();
        up.Set(0);
        aside.Set(0);
    }

    /// <summary>
    /// A whirlix that a cliff has stopped turns its back to it. The camera goes only so far around it as the land lets it: up there it would see
    /// the whirlix small, and from above.
    /// </summary>
    /// <param name="yaw">Where the camera looks.</param>
    /// <param name="wanted">Where it would look from behind the whirlix.</param>
    public float YawBelowCliff(float yaw, float wanted)
    {
        if (!handling.LooksPastHills || whirlix.GetPlanarSpeedKmh() > SlowKmh)
            return wanted;

        var turn = Numbers.DeltaAngle(yaw, wanted);
        var steepest = MathF.Max(CliffDegrees, SteepnessBehind(yaw));
        for (var walked = 0f; walked < MathF.Abs(turn); walked += StepBelowCliff)
        {
            if (SteepnessBehind(yaw + MathF.CopySign(MathF.Min(walked + StepBelowCliff, MathF.Abs(turn)), turn)) > steepest)
                return yaw + MathF.CopySign(walked, turn);
        }

        return wanted;
    }

    private (float Up, float Aside) FindWayPast(float yaw)
    {
        var way = whirlix.Body.Velocity * ForesightSeconds;
        // Where it comes down there is ground, sooner than that.
        var eye = whirlix.Transform.Position + (way with { Y = MathF.Max(way.Y, 0) + EyeHeight });
        var turn = TurnPastHill(eye, yaw);
        return (Math.Clamp(skyline.DegreesAbove(eye, yaw + turn) - UsualDegrees, 0, MostDegreesUp), turn);
    }

    /// <summary>The smallest turn to where the course leads after which no hill is too steep, neither ahead nor below the camera.</summary>
    private float TurnPastHill(Vector3 eye, float yaw)
    {
        const float low = UsualDegrees + MostDegreesUp;
        var degrees = Steepness(eye, yaw);
        if (degrees <= low)
            return 0;

        // Any further, and the camera would stand uphill.
        var toCourse = Numbers.DeltaAngle(yaw, 0);
        var most = MathF.Min(MathF.Abs(toCourse), MostAside);
        for (var turn = 0f; turn < most; turn += StepAside)
        {
            var next = Steepness(eye, yaw + MathF.CopySign(turn + StepAside, toCourse));
            // In between, it falls evenly enough.
            if (next <= low)
                return MathF.CopySign(MathF.Min(turn + (StepAside * (degrees - low) / (degrees - next)), most), toCourse);

            degrees = next;
        }

        return MathF.CopySign(most, toCourse);
    }

    private float Steepness(Vector3 eye, float yaw) => MathF.Max(
        skyline.DegreesAbove(eye, yaw), skyline.DegreesTo(eye - new Vector3(0, EyeHeight, 0), yaw + 180, CameraDistance));

    private float SteepnessBehind(float yaw) => skyline.DegreesTo(whirlix.Transform.Position, yaw + 180, CameraDistance);
}
