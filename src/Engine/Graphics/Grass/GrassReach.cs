namespace Engine.Graphics;

/// <summary>How far away each tuft of a cell can be seen: the first of them far, each further one a little less.</summary>
internal sealed class GrassReach(float cellArea, int largestCell)
{
    /// <summary>Tufts grow to their full height within this part of the distance at which they appear.</summary>
    private const float GrowthShare = 0.25f;

    private readonly float[] reaches = new float[largestCell];
    private GrassDetail? detail;

    public float this[int index] => reaches[index];

    public void Use(GrassDetail newDetail)
    {
        if (ReferenceEquals(detail, newDetail))
            return;

        detail = newDetail;
        for (var i = 0; i < reaches.Length; i++)
        {
            var ofDensity = detail.Near * MathF.Pow(detail.Density * cellArea / (i + 1), 1 / detail.Thinning);
            reaches[i] = MathF.Min(ofDensity, detail.Reach);
        }
    }

    /// <summary>0 where the tuft is not to be seen, 1 where it has its full height.</summary>
    public float GrowthAt(int index, float away) => MathF.Min((reaches[index] - away) / (GrowthShare * reaches[index]), 1);
}
