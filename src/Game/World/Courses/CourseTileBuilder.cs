using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Physics;
using Game.World.Grass;
using Game.World.LandShape;
using Game.World.Scenery;

namespace Game.World.Courses;

/// <summary>Computes the tiles of a course; several threads may do so side by side.</summary>
internal sealed class CourseTileBuilder(
    CourseLand land, StretchBuilder stretches, GateShadows shadows, CourseGrass grass, SceneryItem[] scenery, TilePart[] parts,
    (float Z, GrassPlot Grass)[] onThings)
{
    /// <summary>In metres. Larger ones would cut the banks beside the road into teeth, which throw a whirlix up and brake it.</summary>
    private static readonly Vector2 Cell = new(0.25f, 0.5f);

    /// <summary>How far from the road's edge the ground carries: up to the bluffs and a little more.</summary>
    private static readonly float Reach = Bluffs.Offsets[^1] + 10;

    /// <summary>The first tile also carries the land behind the launcher.</summary>
    public CourseTile Build(int index)
    {
        var from = index == 0 ? CourseLand.StartZ : index * CourseTile.Length;
        var to = MathF.Min((index + 1) * CourseTile.Length, land.EndZ);
        var items = Array.FindAll(scenery, item => IsWithin(item.Matrix.Translation.Z, from, to));
        return new CourseTile
        {
            Index = index,
            Field = MakeField(from, to),
            Renderers = [.. MakeRenderers(from, to, items)],
            Grass = new TileGrass(grass, from, to, [.. onThings.Where(thing => IsWithin(thing.Z, from, to)).Select(static thing => thing.Grass)]),
            Parts = [.. parts.Where(part => IsWithin(part.Z, from, to)).OrderBy(part => part.Z)],
        };
    }

    private static bool IsWithin(float z, float from, float to) => z >= from && z < to;

    private IEnumerable<Func<Renderer>> MakeRenderers(float from, float to, SceneryItem[] items)
    {
        // The bank at the end only stops who gets there. In clear air one would see the road run up a wall.
        to = MathF.Min(to, land.EndZ - Bluffs.BeyondEnd);
        for (var z = from; z < to; z += StretchBuilder.Length)
        {
            var end = MathF.Min(z + StretchBuilder.Length, to);
            foreach (var stretch in stretches.Build(z, end))
                yield return stretch;

            var here = Array.FindAll(items, item => IsWithin(item.Matrix.Translation.Z, z, end));
            if (here.Length > 0)
                yield return () => new SceneryRenderer(here);

            foreach (var gate in here.Where(static item => item.Model.IsGate))
                yield return shadows.Build(gate);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private HeightField MakeField(float from, float to)
    {
        RoadPoint[] road = [.. Enumerable.Range(0, (int)(to - from) + 1).Select(row => land.Line.At(from + row))];
        var left = MathF.Floor(road.Min(point => point.X - point.HalfWidth) - Reach);
        var size = new Vector2(MathF.Ceiling(road.Max(point => point.X + point.HalfWidth) + Reach - left), road.Length - 1);
        var (columns, rows) = ((int)(size.X / Cell.X) + 1, (int)(size.Y / Cell.Y) + 1);
        var heights = new float[columns * rows];
        for (var row = 0; row < rows; row++)
        {
            var across = land.Line.At(from + (row * Cell.Y));
            for (var column = 0; column < columns; column++)
                heights[(row * columns) + column] = land.Height(left + (column * Cell.X), across);
        }

        return new HeightField(heights, columns, size, new Vector3(left, 0, from));
    }
}
