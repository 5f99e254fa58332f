namespace Kestrun.Whirlix;

/// <summary>Stands beside the collider of a ramp and makes it throw whirlixes.</summary>
public interface ISpeedRamp
{
    /// <summary>Whether it was made for tricks.</summary>
    bool AllowsFlip { get; }

    /// <summary>A whirlix leaves its lip, for the first time in this run.</summary>
    void TakeOff(Vector3 position, Vector3 velocity);
}
