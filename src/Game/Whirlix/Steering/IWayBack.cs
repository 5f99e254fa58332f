namespace Kestrun.Whirlix;

/// <summary>Knows where the road is for whoever has lost it.</summary>
public interface IWayBack
{
    /// <summary>Towards the road ahead, the stronger the farther away it is. Null on the road and near it.</summary>
    SteerInput? WayBack(Vector3 place, float speed, WhirlixHandlingSO handling);
}
