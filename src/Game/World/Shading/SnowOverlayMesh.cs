using Engine.Content;
using Engine.Graphics;
using Engine.Physics;

namespace Environment;

/// <summary>How snow lies on a model.</summary>
public sealed record SnowOverlay
{
    /// <summary>On steeper slopes, in degrees from level, nothing stays. Up to half of it the snow is thick.</summary>
    [From(1, to: 180)]
    public float Angle { get; init; } = 80;

    /// <summary>Off, it lies where the model is painted: all on white, none where green and blue are missing.</summary>
    public bool IsAuto { get; init; } = true;

    [From(0, to: 5)]
    public float Thickness { get; init; } = 0.14f;

    /// <summary>Whether it also drifts against the foot of the model, where that meets the ground.</summary>
    public bool UseIntersection { get; init; }

    /// <summary>How high it does, in metres above the ground.</summary>
    [From(0.01, to: 20)]
    public float IntersectionOffset { get; init; } = 0.25f;

    /// <summary>Whether it slides as the model turns; otherwise it turns with it.</summary>
    public bool UseUpdatedRotation { get; init; }

    /// <summary>A file in content/materials.</summary>
    public string SnowMaterial { get; init; } = "snow";

    /// <summary>How much lies on a slope: all up to half the angle.</summary>
    public float AmountAt(float degrees) => 1 - Numbers.Clamp01((degrees - (Angle / 2)) / (Angle / 2));
}

/// <summary>Lays snow on a mesh, as a second mesh over it.</summary>
public sealed class SnowOverlayMesh : Component, IFrameUpdate
{
    /// <summary>Snow ends below the surface, so that its edge is a line on it.</summary>
    private const float Below = 0.015f;

    /// <summary>A smaller turn moves no snow.</summary>
    private const float LeastTurnDegrees = 4;

    private const float LeastRiseMetres = 0.01f;
    private const float LookFromAbove = 5;
    private const float LookDown = 200;

    private readonly Mesh bare;
    private readonly SnowOverlay snow;
    private readonly Mesh cover = new("Snow");
    private readonly Vector3[] normals;
    private readonly Vector3[] positions;
    private PhysicsWorld? physics;
    private Quaternion laidAt;
    private float ground = float.NegativeInfinity;

    private SnowOverlayMesh(Mesh bare, SnowOverlay snow)
    {
        (this.bare, this.snow, normals, positions) = (bare, snow, Smooth(bare), new Vector3[bare.Positions.Length]);
        cover.SetTriangles(bare.Indices);
        cover.Normals = normals;
        // What stands still costs nothing.
        Enabled = snow.UseUpdatedRotation || snow.UseIntersection;
    }

    /// <summary>Covers a model that stands at its place, with all its levels of detail.</summary>
    public static void Cover(SceneObject model, SnowOverlay snow)
    {
        var covers = model.GetAllInChildren<MeshRenderer>(includeInactive: true)
            .ToDictionary(static bare => (Renderer)bare, bare => Cover(bare, snow));
        foreach (var group in model.GetAllInChildren<LodGroup>(includeInactive: true))
        {
            group.SetLevels([.. group.Levels.Select(level => level with
            {
                Renderers = [.. level.Renderers, .. level.Renderers.Where(covers.ContainsKey).Select(bare => covers[bare])],
            })]);
        }
    }

    public void FrameUpdate()
    {
        var turn = snow.UseUpdatedRotation ? Rotations.Angle(laidAt, Transform.Rotation) : 0;
        var height = snow.UseIntersection ? FindGround() : ground;
        if (turn < LeastTurnDegrees && !(MathF.Abs(height - ground) > LeastRiseMetres))
            return;

        ground = height;
        Lay();
    }

    private static Renderer Cover(MeshRenderer bare, SnowOverlay snow)
    {
        var overlay = bare.Object.Add(new SnowOverlayMesh(bare.Mesh!, snow));
        overlay.Lay();
        var material = bare.World.Get<ContentStore>().Load<Material>(snow.SnowMaterial);
        return new SceneObject("Snow", bare.Transform).Add(new MeshRenderer { Mesh = overlay.cover, Material = material });
    }

    /// <summary>Corners that lie at one place get one normal, or the snow would tear at every edge.</summary>
    private static Vector3[] Smooth(Mesh mesh)
    {
        var sums = new Dictionary<Vector3, Vector3>();
        for (var i = 0; i < mesh.Positions.Length; i++)
            sums[mesh.Positions[i]] = sums.GetValueOrDefault(mesh.Positions[i]) + mesh.Normals[i];

        return Array.ConvertAll(mesh.Positions, place => sums[place].NormalizedOrZero());
    }

    private void Lay()
    {
        laidAt = Transform.Rotation;
        for (var i = 0; i < positions.Length; i++)
            positions[i] = bare.Positions[i] + (normals[i] * ((snow.Thickness * MathF.Max(Settled(i), Drifted(i))) - Below));

        cover.Positions = positions;
    }

    private float Settled(int corner)
    {
        if (snow.IsAuto)
            return snow.AmountAt(Vectors.AngleBetween(Transform.TransformDirection(normals[corner]), Vector3.UnitY));

        return bare.Colors.Length > 0 ? MathF.Min(bare.Colors[corner].G, bare.Colors[corner].B) / 255f : 1;
    }

    private float Drifted(int corner) => float.IsFinite(ground)
        ? 1 - Numbers.Clamp01((Transform.TransformPoint(bare.Positions[corner]).Y - ground) / snow.IntersectionOffset)
        : 0;

    private float FindGround()
    {
        physics ??= World.Get<PhysicsWorld>();
        var above = Transform.Position + new Vector3(0, LookFromAbove, 0);
        return physics.RayCast(above, -Vector3.UnitY, LookDown, out var hit, Layers.GroundMask) ? hit.Position.Y : ground;
    }
}
