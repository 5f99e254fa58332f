using Engine.Content;
using Engine.Graphics;

namespace Environment;

/// <summary>
/// Lays snow on a mesh: thick where it faces up, none on steep sides. It slides as the object turns.
/// The game has none yet; see it with <c>./play --scene winter</c>.
/// </summary>
/// <param name="bare">The mesh of this object.</param>
public sealed class SnowOverlayMesh(Mesh bare) : Component, IFrameUpdate
{
    /// <summary>Snow ends below the surface, so that its edge is a line on it.</summary>
    private const float Below = 0.015f;

    /// <summary>A smaller turn moves no snow.</summary>
    private const float LeastTurnDegrees = 4;

    private readonly Mesh cover = new("Snow");
    private readonly Vector3[] normals = Smooth(bare);
    private Quaternion? laidAt;

    /// <summary>From here on, measured from level, nothing stays.</summary>
    public float Angle { get; init; } = 80;

    public float Thickness { get; init; } = 0.14f;

    public void FrameUpdate()
    {
        if (laidAt is not { } last || Rotations.Angle(last, Transform.Rotation) >= LeastTurnDegrees)
            Lay();
    }

    /// <summary>How much snow lies on a slope: all up to half the angle.</summary>
    public static float AmountAt(float degrees, float angle) => 1 - Numbers.Clamp01((degrees - (angle / 2)) / (angle / 2));

    protected override void OnCreated()
    {
        cover.SetTriangles(bare.Indices);
        Lay();
        new SceneObject("Snow", Transform).Add(new MeshRenderer { Mesh = cover, Material = World.Get<ContentStore>().Load<Material>("snow") });
    }

    /// <summary>Corners that lie at one place get one normal, or the snow would tear at every edge.</summary>
    private static Vector3[] Smooth(Mesh mesh)
    {
        var sums = new Dictionary<Vector3, Vector3>();
        for (var i = 0; i < mesh.Positions.Length; i++)
            sums[mesh.Positions[i]] = sums.GetValueOrDefault(mesh.Positions[i]) + mesh.Normals[i];

        return Array.ConvertAll(mesh.Positions, place => Vector3.Normalize(sums[place]));
    }

    private void Lay()
    {
        laidAt = Transform.Rotation;
        var positions = new Vector3[bare.Positions.Length];
        for (var i = 0; i < positions.Length; i++)
        {
            var slope = Vectors.AngleBetween(Transform.TransformDirection(normals[i]), Vector3.UnitY);
            positions[i] = bare.Positions[i] + (normals[i] * ((Thickness * AmountAt(slope, Angle)) - Below));
        }

        cover.Positions = positions;
        cover.Normals = normals;
    }
}
