namespace Engine.Graphics;

/// <summary>How far away each tuft of a cell can be seen: the first of them far, each further one a little less.</summary>
internal sealed class GrassReach
{
    /// <summary>Tufts grow to their full height within this part of the distance at which they appear.</summary>
    private const float GrowthShare = 0.25f;

    private readonly float[] onOneSquareMetre;

    public GrassReach(GrassDetail detail, int largestCell)
    {
        Detail = detail;
        onOneSquareMetre = new float[largestCell];
        for (var i = 0; i < largestCell; i++)
            onOneSquareMetre[i] = detail.Near * MathF.Pow(detail.Density / (i + 1), 1 / detail.Thinning);
    }

    public GrassDetail Detail { get; }

    /// <summary>What the distances on one square metre are multiplied with in a larger cell.</summary>
    public float ScaleOf(GrassCell cell) => MathF.Pow(cell.Area, 1 / Detail.Thinning);

    public float Of(int index, float scale) => MathF.Min(onOneSquareMetre[index] * scale, Detail.Reach);

    /// <summary>0 or less where the tuft is not to be seen, 1 where it has its full height.</summary>
    public static float Growth(float reach, float away) => MathF.Min((reach - away) / (GrowthShare * reach), 1);
}
