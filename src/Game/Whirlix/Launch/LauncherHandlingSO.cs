using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>How the launcher is pulled and how it feels. Lengths on the screen are those of a window 960 pixels high.</summary>
[SettingsFile("WhirlixSettings/LauncherHandling")]
public sealed record LauncherHandlingSO : IJsonOnDeserialized
{
    public const float ReferenceHeight = 960;

    /// <summary>Downwards, from the press to a full pull.</summary>
    [From(1)]
    public float FullPullPixels { get; init; } = 200;

    /// <summary>How long a key is held for a full pull, and an arrow to aim all the way to one side.</summary>
    [From(0.01)]
    public float FullPullSeconds { get; init; } = 0.8f;

    /// <summary>Degrees for each pixel to a side.</summary>
    public float HorizontalAimSensitivity { get; init; } = 0.12f;

    /// <summary>Otherwise a drag to a side doesn't turn the launcher.</summary>
    public bool EnableConeAim { get; init; } = true;

    /// <summary>As far as the launcher turns to one side, and below to the other. Positive is right.</summary>
    public float AimYawMinDegrees { get; init; } = -35;

    public float AimYawMaxDegrees { get; init; } = 35;

    /// <summary>How far the sled stands back while it waits to be pulled.</summary>
    public float DefaultSpawnPullDistance { get; init; } = 0.15f;

    public float MaxPullDistance { get; init; } = 2;

    /// <summary>Where the sled is pulled to, seen from the launcher: [0, 0, -1] is back.</summary>
    public Vector3 PullAxisLocal { get; init; } = -Vector3.UnitZ;

    /// <summary>After a pull that is no stronger, in percent of a full one, the sled slides back without a launch.</summary>
    [From(0)]
    public float MinLaunchPullChargePercent { get; init; } = 10;

    /// <summary>The same where the sled has come less far from its rest.</summary>
    public float MinLaunchPullDistance { get; init; } = 0.2f;

    /// <summary>The least part of a full pull for a key, 0 to 1. It stays down for a while when it is only tapped.</summary>
    public float MinKeyLaunchCharge { get; init; } = 0.3f;

    /// <summary>Above 1 the bands give less the farther they are pulled.</summary>
    public float BandStiffness { get; init; } = 1;

    /// <summary>How long the sled takes to follow the hand; its weight, so to say.</summary>
    public float FollowSeconds { get; init; } = 0.07f;

    /// <summary>How far a full pull drags the frame along.</summary>
    public float StaticPartMaxPullDistance { get; init; } = 0.2f;

    /// <summary>How long the whirlix takes to its seat on the sled when it is no longer on show.</summary>
    public float MountPoseDuration { get; init; } = 0.28f;

    public Ease MountPoseEase { get; init; } = Ease.OutCubic;

    /// <summary>How far it is turned away while it is on show.</summary>
    public float LaunchMountYawDegrees { get; init; } = 90;

    /// <summary>How high it hops on the way.</summary>
    public float MountHopMeters { get; init; } = 0.22f;

    /// <summary>How far a full pull winds the whirlix up.</summary>
    public float LauncherWindUpTotalDegrees { get; init; } = 180;

    /// <summary>Otherwise the whirlix looks down the course, wherever the launcher aims.</summary>
    public bool AlignCarYawToPullDirection { get; init; } = true;

    /// <summary>The bands throw the sled forward at least so fast, however weak the launch.</summary>
    [From(0.1)]
    public float MinLaunchReturnSpeed { get; init; } = 2;

    /// <summary>Whoever has won still sees what he steered with, until the result opens.</summary>
    public bool SteeringStaysAfterWin { get; init; } = true;

    /// <summary>The part of the launch speed with which the empty sled swings out.</summary>
    public float RecoilShare { get; init; } = 0.25f;

    public float RecoilSwingsPerSecond { get; init; } = 6;

    /// <summary>The part of a swing that is lost in the next one, 0 to 1.</summary>
    public float RecoilDamping { get; init; } = 0.2f;

    // Launchers without a moving part. There the whirlix itself is pulled away from "PullCenter" in the model, or else from its usual seat, and
    // flies as soon as it is let go.

    /// <summary>How steeply it is pulled up; 0 is level.</summary>
    [From(-80, to: 80)]
    public float PullAngleDegrees { get; init; }

    /// <summary>Keeps it right behind the launcher. Off, and without <see cref="EnableConeAim"/>, it also follows the hand to a side.</summary>
    public bool LockHorizontalAim { get; init; } = true;

    /// <summary>How many metres for each pixel.</summary>
    [From(0)]
    public float ScreenXToHorizontalMultiplier { get; init; } = 0.01f;

    /// <summary>And how many at most.</summary>
    [From(0)]
    public float MaxPullDistanceX { get; init; } = 0.8f;

    /// <summary>From one limit of the aim to the other.</summary>
    public float AimRange => MathF.Abs(AimYawMaxDegrees - AimYawMinDegrees);

    public float LimitAim(float degrees) => EnableConeAim
        ? Math.Clamp(degrees, MathF.Min(AimYawMinDegrees, AimYawMaxDegrees), MathF.Max(AimYawMinDegrees, AimYawMaxDegrees))
        : 0;

    public float LimitSide(float metres) => EnableConeAim || LockHorizontalAim ? 0 : Math.Clamp(metres, -MaxPullDistanceX, MaxPullDistanceX);

    /// <summary>Whether a pull is so weak that it launches nothing.</summary>
    public bool IsTap(float charge, bool isByKey) => charge * 100 <= MinLaunchPullChargePercent
        || PullAt(charge) - DefaultSpawnPullDistance < MinLaunchPullDistance || (isByKey && charge < MinKeyLaunchCharge);

    /// <summary>Where the sled stands for a charge.</summary>
    public float PullAt(float charge) =>
        Numbers.Lerp(DefaultSpawnPullDistance, MaxPullDistance, 1 - MathF.Pow(1 - Numbers.Clamp01(charge), BandStiffness));

    /// <summary>Where the frame stands for a pull.</summary>
    public float StaticOffset(float pull) =>
        StaticPartMaxPullDistance * Numbers.InverseLerp(DefaultSpawnPullDistance, MaxPullDistance, pull);

    /// <summary>Otherwise nobody could play.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        if (IsTap(1, isByKey: true))
        {
            throw new JsonException(
                "A full pull would launch nothing. See 'maxPullDistance', 'defaultSpawnPullDistance', 'bandStiffness' and what begins with 'min'.");
        }
    }
}
