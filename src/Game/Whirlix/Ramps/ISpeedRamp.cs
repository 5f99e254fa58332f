namespace Kestrun.Whirlix;

/// <summary>Stands beside the collider of a ramp and makes it throw whirlixes.</summary>
public interface ISpeedRamp
{
    /// <summary>Whether it was made for tricks.</summary>
    bool AllowsFlip { get; }

    /// <summary>It does nothing for slower ones.</summary>
    float MinPlanarSpeedKmh { get; }

    /// <summary>Whether only the first ride of a run makes faster and counts as a jump.</summary>
    bool IsOneShotPerRun { get; }

    /// <summary>Whether those that it makes faster than the level's top speed stay so.</summary>
    bool AllowsExceedingMaxSpeedCap { get; }

    /// <summary>A whirlix leaves its lip, in a ride that counts.</summary>
    void TakeOff(Vector3 position, Vector3 velocity);
}
