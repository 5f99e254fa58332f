namespace Engine.Graphics;

/// <summary>A model that stands in place of a tuft's blades, with one material for all of it.</summary>
public sealed class GrassModel
{
    private const string Keyword = "PLANT";

    /// <summary>What bends objects. Plants are bent like grass.</summary>
    private const string ObjectsSway = "SWAYS";

    /// <param name="fine">For near by.</param>
    /// <param name="height">Of a usual plant, in metres.</param>
    public GrassModel(Mesh fine, Mesh coarse, Material material, float height)
    {
        var first = fine.Positions.Length;
        Mesh = new Mesh(fine.Name)
        {
            Positions = [.. fine.Positions, .. coarse.Positions],
            Normals = [.. fine.Normals, .. coarse.Normals],
            Colors = [.. fine.Colors, .. coarse.Colors],
            Uv = [.. fine.Uv, .. coarse.Uv],
        };
        Mesh.SetTriangles(
            [.. fine.Indices, .. coarse.Indices.Select(index => first + index)],
            new SubMesh(0, fine.Indices.Length), new SubMesh(fine.Indices.Length, coarse.Indices.Length));
        Material = material.Copy().SetKeyword(Keyword).SetKeyword(ObjectsSway, false)
            .Set("_ModelHeight", fine.Bounds.Max.Y).Set("_UsualHeight", height);
    }

    /// <summary>With the parts <see cref="GrassBlades.Fine"/> and <see cref="GrassBlades.Coarse"/>.</summary>
    internal Mesh Mesh { get; }

    internal Material Material { get; }
}
