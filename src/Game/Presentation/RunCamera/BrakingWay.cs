namespace Kestrun.Whirlix;

/// <summary>
/// What a fast camera still covers when the thing that it follows stops dead, or the run is over: it brakes hard, but never
/// from one picture to the next.
/// </summary>
internal readonly struct BrakingWay
{
    /// <summary>Of a camera that needn't brake harder.</summary>
    private const float BrakingSeconds = 0.1f;

    private readonly Vector3 way;
    private readonly float rate;

    /// <param name="velocity">Of the camera until now.</param>
    /// <param name="longest">In metres.</param>
    public BrakingWay(Vector3 velocity, float longest)
    {
        way = (velocity * BrakingSeconds).ClampLength(longest);
        rate = way == Vector3.Zero ? 0 : velocity.Length() / way.Length();
    }

    public Vector3 At(float seconds) => way * Smoothing.Share(rate, seconds);
}
