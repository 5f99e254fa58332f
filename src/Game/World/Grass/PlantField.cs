using Engine.Graphics;
using Game.World.Road;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>A plant's part of a <see cref="PlantPatch"/> on its course: tells what of it grows at a place.</summary>
/// <param name="turn">Which of the patch's plants it is, and how many there are.</param>
internal sealed class PlantField(
    PlantPatch patch, PlantKind? kind, WhirlixSurfaceType ground, Texture2D? mask, CourseLine line, (int Number, int Count) turn = default)
{
    /// <summary>Tufts at each crossing of a grid, or place of a ring; more would only hide each other.</summary>
    private const float Bunch = 4;

    /// <summary>Its border winds within so many metres.</summary>
    private const float Fringe = 0.8f;

    private readonly Vector2 middle = patch.Radius > 0 || patch.Painted is not null
        ? new Vector2(patch.U, patch.Z)
        : new Vector2(patch.FromU + patch.ToU, patch.FromZ + patch.ToZ) / 2;

    private readonly Vector2 reach = patch.Radius > 0
        ? new Vector2(patch.Radius)
        : new Vector2(patch.ToU - patch.FromU, patch.ToZ - patch.FromZ) / 2;

    private readonly float jitter = kind is { RandomizePosition: true } ? kind.PositionJitter * patch.Spacing : 0;

    /// <summary>For designers.</summary>
    public string Name { get; init; } = "";

    public int Seed { get; } = patch.RandomSeedEachPlace ? System.Environment.TickCount : patch.Seed;

    /// <summary>Settings path of the patch's first plant.</summary>
    public string? Plant => patch.Plant;

    /// <summary>Where it was painted, if it was. All plants of a patch share it.</summary>
    public PlantedCells? Painted { get; init; }

    /// <summary>It has one plant in each of its own cells that holds a painted one.</summary>
    public bool IsPaintedEvenly => Painted is not null && patch.Layout == PlantLayout.Even;

    /// <summary>None where the patch only changes the common grass.</summary>
    public PlantKind? Kind { get; } = kind;

    public float TuftsPerSquareMetre { get; } = MathF.Min((kind?.PerSquareMetre ?? 0) * patch.Density, patch.Layout switch
    {
        PlantLayout.Grid => Bunch / (patch.Spacing * (patch.SpacingZ ?? patch.Spacing)),
        PlantLayout.Rings when patch.PointsPerInnerRing is { } points => Bunch * points / (MathF.Tau * patch.Spacing * patch.Spacing),
        _ => float.PositiveInfinity,
    });

    /// <summary>Where plants stand mixed, the first one speaks for all.</summary>
    public float CommonGrass { get; } = turn.Number > 0 && patch.RowsEach == 0 ? 1 : patch.Grass ?? kind?.Grass ?? 1;

    /// <summary>How much of a place is ground for the plants, 0 to 1. Where somebody has painted them, any will do.</summary>
    public float Suits(in WhirlixSurfaceWeightSet weights) => ground == WhirlixSurfaceType.Unknown ? 1 : weights.WeightOf(ground);

    /// <summary>Whether any of it may lie so near to a place.</summary>
    public bool IsNear(Vector2 place, float metres)
    {
        if (Painted is null)
            return Inside(place.X, place.Y) > -metres;

        var at = new Vector2(place.X - line.At(place.Y).X, place.Y);
        return Painted.HasAny(at - new Vector2(metres), at + new Vector2(metres));
    }

    /// <summary>How far within its border a place lies, in metres; negative outside, and between clumps.</summary>
    public float Inside(float x, float z)
    {
        // Asked for every pixel of the land.
        var far = Painted is null ? reach.Y - MathF.Abs(z - middle.Y) : 0;
        if (far < -8)
            return far;

        var away = FromMiddle(x, z);
        var inside = InsideBorder(away);
        if (inside < -Fringe)
            return inside;

        if (inside < Fringe && Painted is null)
            inside += (Noise.At(x / 1.7f, z / 1.7f, 33) - 0.5f) * Fringe;

        // Where none of it grows, the meadow goes on.
        if (patch.MaskThreshold > 0 && mask is not null && MaskAt(away) < patch.MaskThreshold)
            return -Fringe;

        if (turn.Count > 1 && patch.RowsEach > 0)
            inside = MathF.Min(inside, InsideRows(patch.Layout == PlantLayout.Rings ? away.Length() : away.X));

        return patch.Layout == PlantLayout.Clumps
            ? MathF.Min(inside, (Noise.At(x / patch.Spacing, z / patch.Spacing, 34) - 0.42f) * patch.Spacing)
            : inside;
    }

    /// <summary>Any place of the patch.</summary>
    public Vector2 PlaceBy(Random random)
    {
        var (u, z) = (middle.X + (reach.X * ((2 * random.NextSingle()) - 1)), middle.Y + (reach.Y * ((2 * random.NextSingle()) - 1)));
        return new Vector2(line.At(z).X + u, z);
    }

    /// <summary>Moves a place to where the layout has plants; null where none grows.</summary>
    public Vector2? Arrange(Vector2 start, Random random)
    {
        var away = FromMiddle(start.X, start.Y);
        var play = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * (2 * jitter);
        Vector2? arranged = patch.Layout switch
        {
            PlantLayout.Rows => new Vector2(Snap(away.X, patch.Spacing) + play.X, away.Y),
            PlantLayout.Grid => new Vector2(Snap(away.X, patch.Spacing), Snap(away.Y, patch.SpacingZ ?? patch.Spacing)) + play,
            PlantLayout.Rings => OnRing(away, play.X, random),
            _ => away,
        };
        var isOthers = turn.Count > 1 && patch.RowsEach == 0 && random.Next(turn.Count) != turn.Number;
        return isOthers || arranged is not { } place || (mask is not null && !IsLetThrough(place, random)) ? null : start + place - away;
    }

    private float InsideBorder(Vector2 away)
    {
        if (Painted is not null)
            return Painted.Inside(away.X + middle.X, away.Y + middle.Y);

        return patch.Radius > 0
            ? patch.Radius - away.Length()
            : MathF.Min(reach.X - MathF.Abs(away.X), reach.Y - MathF.Abs(away.Y));
    }

    /// <summary>The same as <see cref="Inside"/>, for the nearest rows that are this plant's.</summary>
    private float InsideRows(float metres)
    {
        var (each, all) = (patch.RowsEach, patch.RowsEach * turn.Count);
        var fromMiddle = Numbers.Repeat((metres / patch.Spacing) + 0.5f - ((turn.Number + 0.5f) * each) + (all / 2f), all) - (all / 2f);
        return ((each / 2f) - MathF.Abs(fromMiddle)) * patch.Spacing;
    }

    private static float Snap(float metres, float spacing) => MathF.Round(metres / spacing) * spacing;

    private Vector2? OnRing(Vector2 away, float play, Random random)
    {
        var ring = MathF.Round(away.Length() / patch.Spacing);
        if (ring == 0 && !patch.PlaceCenter)
            return null;

        var radius = (ring * patch.Spacing) + play;
        if (ring == 0 || patch.PointsPerInnerRing is not { } points)
            return away * (radius / MathF.Max(away.Length(), 0.01f));

        // Places farther apart would get more tufts than others.
        if (!patch.ScaleCountByRing && random.NextSingle() * ring > 1)
            return null;

        var step = MathF.Tau / (patch.ScaleCountByRing ? points * ring : points);
        var (sin, cos) = MathF.SinCos(MathF.Round(MathF.Atan2(away.Y, away.X) / step) * step);
        return new Vector2(cos, sin) * radius;
    }

    private Vector2 FromMiddle(float x, float z) => new Vector2(x - line.At(z).X, z) - middle;

    private bool IsLetThrough(Vector2 place, Random random)
    {
        var value = MaskAt(place);
        return random.NextSingle() <= value && value >= patch.MaskThreshold;
    }

    private float MaskAt(Vector2 place)
    {
        var uv = Vector2.Clamp(((place / reach) + Vector2.One) / 2, Vector2.Zero, Vector2.One);
        var pixel = mask!.GetPixel((int)(uv.X * (mask.Width - 1)), (int)((1 - uv.Y) * (mask.Height - 1)));
        var value = patch.MaskChannel switch
        {
            MaskChannel.Green => pixel.G,
            MaskChannel.Blue => pixel.B,
            MaskChannel.Alpha => pixel.A,
            MaskChannel.Luma => (0.299f * pixel.R) + (0.587f * pixel.G) + (0.114f * pixel.B),
            _ => pixel.R,
        } / 255f;
        return patch.InvertMask ? 1 - value : value;
    }
}
