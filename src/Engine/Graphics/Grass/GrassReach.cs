namespace Engine.Graphics;

/// <summary>How far away each tuft of a cell can be seen: the first of them far, each further one a little less.</summary>
internal sealed class GrassReach(int largestCell)
{
    /// <summary>Tufts grow to their full height within this part of the distance at which they appear.</summary>
    private const float GrowthShare = 0.25f;

    // On one square metre.
    private readonly float[] reaches = new float[largestCell];
    private GrassDetail detail = new();
    private float scale;

    public float this[int index] => MathF.Min(reaches[index] * scale, detail.Reach);

    public void Use(GrassDetail newDetail)
    {
        if (ReferenceEquals(detail, newDetail))
            return;

        detail = newDetail;
        for (var i = 0; i < reaches.Length; i++)
            reaches[i] = detail.Near * MathF.Pow(detail.Density / (i + 1), 1 / detail.Thinning);
    }

    /// <param name="area">In square metres.</param>
    public void BeginCell(float area) => scale = MathF.Pow(area, 1 / detail.Thinning);

    /// <summary>0 or less where the tuft is not to be seen, 1 where it has its full height.</summary>
    public float GrowthAt(int index, float away)
    {
        var reach = this[index];
        return MathF.Min((reach - away) / (GrowthShare * reach), 1);
    }
}
