using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.World.Scenery;

/// <summary>Finds the places of things that a course names one by one or in rows.</summary>
internal sealed class PropPlacer(CourseLand land)
{
    public Placement Place(CourseProp prop)
    {
        var (position, rotation) = land.PoseAt(prop.Z, prop.U);
        if (prop.Covers != WhirlixSurfaceType.Unknown)
            rotation = Rotations.Look(Vector3.Transform(Vector3.UnitZ, rotation), land.Normal(position.X, position.Z));

        return new Placement(
            prop.Model, position + new Vector3(0, prop.Lift, 0), rotation * Rotations.FromEuler(0, prop.YawDegrees, 0), prop.Scale)
        {
            Mill = prop.Mill,
            IsForcedLow = prop.TreeFoliageForceLowMaterial,
        };
    }

    public IEnumerable<Placement> Place(PropRow row)
    {
        for (var z = row.FromZ; z < row.ToZ; z += row.Every)
        {
            // A fence ends where the road has broken off.
            if (land.Chasms.AreNear(z, z + row.Every))
                continue;

            if (row.Side != RoadSide.Right)
                yield return Place(row, z, -1);

            if (row.Side != RoadSide.Left)
                yield return Place(row, z, 1);
        }
    }

    private Placement Place(PropRow row, float z, int side)
    {
        var (here, next) = (Beside(z), Beside(z + row.Every));
        // Each leads to the next one, also up and down, so that fences have no gaps.
        return new Placement(row.Model, here, Rotations.Look(next - here) * Rotations.FromEuler(0, side * row.YawDegrees, 0), 1, IsObstacle: false);

        Vector3 Beside(float at) => land.PoseAt(at, side * (land.Line.At(at).HalfWidth + row.FromRoad)).Position;
    }
}
