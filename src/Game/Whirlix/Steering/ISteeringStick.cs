namespace Kestrun.Whirlix;

/// <summary>Where the player points, whatever the device. The whirlix takes the first stick it finds in the scene.</summary>
public interface ISteeringStick
{
    /// <summary>X to the right, y up, each from -1 to 1; zero when it is let go.</summary>
    Vector2 Value { get; }
}
