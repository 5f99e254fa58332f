using Kestrun.Whirlix.UpgradeableParts;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>
/// What moves by itself on a launcher, once its upgrades have brought it: pennants swing in the wind, and a propeller turns lazily, but faster
/// the further the launcher is pulled. A propeller that turns fast purrs.
/// </summary>
public sealed class LauncherTrimmings : Component, IFrameUpdate
{
    private const float IdleDegreesPerSecond = 150;
    private const float MoreDegreesPerMetre = 900;

    /// <summary>Until the propeller has lost half of a speed that it no longer needs.</summary>
    private const float HalfLifeSeconds = 0.25f;

    /// <summary>From here on the propeller is heard.</summary>
    private const float QuietDegreesPerSecond = 350;

    /// <summary>Of a launcher that is pulled all the way.</summary>
    private const float FullDegreesPerSecond = 1300;

    private const float QuietPitch = 0.6f;

    /// <summary>Brings the purr into the key of all other sounds.</summary>
    private const float FullPitch = 4f / 3;

    private const float PurrFadeSeconds = 0.1f;

    private readonly List<Transform> pennants = [];
    private LauncherPullMechanism mechanism = null!;
    private FadingLoop? purr;
    private Transform? rotor;
    private float degreesPerSecond = IdleDegreesPerSecond;
    private float degrees;

    public void FrameUpdate()
    {
        Turn(World.Clock.Delta);
        Purr();
        var time = (float)(World.Clock.Time % 1000);
        for (var i = pennants.Count - 1; i >= 0; i--)
        {
            if (pennants[i].Object.Exists())
                pennants[i].LocalRotation = Rotations.AngleAxis(SwingAt(time - (0.3f * i)), Vector3.UnitY);
            else
                pennants.RemoveAt(i);
        }
    }

    protected override void OnCreated()
    {
        mechanism = Object.Require<LauncherPullMechanism>();
        Object.Require<UpgradeableShellVisuals>().PartFitted += Find;
        purr = FadingLoop.Add(Object, SoundPresetId.PropellerContinuous);
    }

    /// <summary>In degrees: a slow swing with quick flutter on it.</summary>
    private static float SwingAt(float time) => (12 * MathF.Sin(time * 2.6f)) + (5 * MathF.Sin(time * 9.1f));

    private void Find(Transform part)
    {
        rotor = part.Find("Rotor") ?? rotor;
        pennants.AddRange(part.Children.Where(static child => child.Object.Name == "Pennant"));
    }

    private void Turn(float seconds)
    {
        var wanted = IdleDegreesPerSecond + (MoreDegreesPerMetre * MathF.Abs(mechanism.CurrentPull));
        degreesPerSecond = wanted + ((degreesPerSecond - wanted) * MathF.Pow(0.5f, seconds / HalfLifeSeconds));
        degrees = (degrees + (degreesPerSecond * seconds)) % 360;
        if (rotor.Exists())
            rotor.LocalRotation = Rotations.AngleAxis(degrees, Vector3.UnitZ);
    }

    private void Purr()
    {
        var share = Numbers.InverseLerp(QuietDegreesPerSecond, FullDegreesPerSecond, degreesPerSecond);
        var isHeard = share > 0 && rotor.Exists() && World.Clock.TimeScale > 0;
        purr?.Update(isHeard, share * SoundService.SoundEffectsVolume, PurrFadeSeconds, Numbers.Lerp(QuietPitch, FullPitch, share));
    }
}
