using Engine.Graphics;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.LandShape;

namespace Game.World.Road;

/// <summary>Builds the sand or snow that has blown over the road's edge in soft tongues.</summary>
internal sealed class DriftMeshes(CourseLand land, CourseSurfaces surfaces, GroundPicture picture)
{
    /// <summary>How deep a drift lies in the ground where the asphalt has ended, in metres.</summary>
    private const float Sunk = 0.15f;

    /// <summary>How much each vertex across a drift belongs to the land.</summary>
    private static readonly float[] Foot = [0, 0, 0, 0, 0, 0.5f, 1, 1];

    /// <summary>Those that are enough from afar, where a soft outline needs rows more than a round back.</summary>
    private static readonly int[] Few = [0, 2, 4, 5, 7];
    private static readonly int[] All = [.. Enumerable.Range(0, Foot.Length)];

    /// <summary>Null where nothing lies on the road.</summary>
    public Mesh? Build(float fromZ, float toZ, bool isNear)
    {
        var (sheet, columns, step) = (new Sheet(), isNear ? All : Few, isNear ? 0.32f : 0.5f);
        for (var side = -1; side <= 1; side += 2)
        {
            var last = -1;
            var rows = (int)MathF.Round((toZ - fromZ) / step);
            for (var row = 0; row <= rows; row++)
                last = AddRow(sheet, fromZ + (row * step), side, columns, last);
        }

        if (sheet.Positions.Count == 0)
            return null;

        var mesh = sheet.Build($"Drifts {fromZ}");
        mesh.RecalculateNormals();
        // Lit like the land at its foot, so that nobody sees where one ends and the other begins.
        for (var i = 0; i < mesh.Normals.Length; i++)
        {
            var (place, foot) = (mesh.Positions[i], Foot[columns[i % columns.Length]]);
            if (foot > 0)
                mesh.Normals[i] = Vector3.Normalize(Vector3.Lerp(mesh.Normals[i], land.Normal(place.X, place.Z), foot));
        }

        return mesh;
    }

    /// <summary>From the tip on the road over the kerb down into the land.</summary>
    private int AddRow(Sheet sheet, float z, int side, int[] columns, int last)
    {
        var (reach, paved) = (surfaces.DriftAt(z, side), PavedAround(z));
        if (reach <= 0 || paved == 0)
            return -1;

        var high = 0.15f * MathF.Min(1, reach / 0.3f);
        ReadOnlySpan<(float FromEdge, float Height)> profile =
        [
            (-reach, 0.01f), (0.04f - reach, high * 0.45f), (0.2f * MathF.Min(1, reach) - reach, high * 0.7f), (0.08f - (reach * 0.5f), high * 0.9f),
            (0.12f, high), (0.7f, high * 0.6f), (1.6f, 0.02f), (2.2f, -0.12f),
        ];
        var start = sheet.Positions.Count;
        foreach (var column in columns)
        {
            var fromEdge = profile[column].FromEdge;
            var height = float.Lerp(-Sunk, profile[column].Height, paved);
            var place = land.Line.Place(z, side * (land.Line.At(z).HalfWidth + fromEdge), height);
            // Outside it follows the land, which may fall away from the road.
            if (fromEdge > 0.5f)
                place.Y = land.Height(place.X, place.Z) + height;

            sheet.Add(
                place, Vector3.UnitY, picture.Uv(side < 0 ? 0 : 1, land.ColumnOf(MathF.Max(land.FromEdge(place.X, place.Z), 0.1f)), place.Z));
        }

        if (last >= 0)
            sheet.Join(last, start, columns.Length, leadsRight: side > 0);

        return start;
    }

    /// <summary>Ice and trodden snow are painted up to their border. A drift sinks into them where the asphalt ends.</summary>
    private float PavedAround(float z)
    {
        var paved = 0;
        for (var away = -2; away <= 2; away++)
            paved += surfaces.IsPaved(z + (0.5f * away)) ? 1 : 0;

        return paved / 5f;
    }
}
