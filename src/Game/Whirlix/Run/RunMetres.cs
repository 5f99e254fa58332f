namespace Kestrun.Whirlix;

/// <summary>
/// How players read the way of a run, on all screens and in the record:
/// only what is complete counts, so the finish stands for those who reach it.
/// </summary>
public static class RunMetres
{
    public static int Whole(float distance) => (int)distance;

    /// <param name="part">Of the way to the finish, 0 to 1.</param>
    public static int Percent(float part) => (int)(part * 100);
}
