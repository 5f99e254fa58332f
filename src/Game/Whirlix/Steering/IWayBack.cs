namespace Kestrun.Whirlix;

/// <summary>Knows where the road is for whoever has lost it.</summary>
public interface IWayBack
{
    /// <summary>Metres from the edge of the nearest road; negative on one.</summary>
    float FromRoad(Vector3 place);

    /// <summary>Along the ground, to where the road is so many metres ahead.</summary>
    Vector3 ToRoad(Vector3 place, float metresAhead);
}
