using Environment;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Notices that the whirlix is below a rail, or in a chasm below bridges, which then lie between it and the camera.</summary>
internal sealed class Overhead(WhirlixController whirlix, GameWorld world)
{
    private const float HalfWidth = 2.5f;

    /// <summary>Above the pin. Higher rails are above the camera, too.</summary>
    private const float Lowest = 0.7f;
    private const float Highest = 5;

    private const float BlendSeconds = 0.25f;

    private readonly IReadOnlyList<SpinnerSplinePath> rails = SpinnerSplinePath.AllIn(world);
    private Damped share;

    /// <summary>0 to 1.</summary>
    public float Share => share.Value;

    public void Update(bool isInChasm, float delta) =>
        share.Follow(isInChasm || (!whirlix.IsOnRail && IsBelowRail(whirlix.Transform.Position)) ? 1 : 0, BlendSeconds, delta);

    public void Reset() => share.Set(0);

    private bool IsBelowRail(Vector3 place)
    {
        for (var i = 0; i < rails.Count; i++)
        {
            if (!rails[i].Surroundings.Contains(place))
                continue;

            var away = rails[i].Spline.PositionAt(rails[i].Spline.NearestDistance(place)) - place;
            if (away.Y is > Lowest and < Highest && away.Planar().Length() < HalfWidth)
                return true;
        }

        return false;
    }
}
