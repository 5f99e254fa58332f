namespace Game.World.Courses;

/// <summary>
/// The tiles of a course. Each is computed in another thread before it is needed, and stays until nobody needs it any more.
/// </summary>
internal sealed class CourseTiles(int count, Func<int, CourseTile> compute)
{
    private readonly Task<CourseTile>?[] tiles = new Task<CourseTile>?[count];

    public int Count => count;

    /// <summary>For courses that stand again and again: what was computed stays.</summary>
    public bool AreKept { get; set; }

    public Func<int, CourseTile> Compute { get; set; } = compute;

    /// <summary>The tile, which is computed if that hasn't begun yet.</summary>
    public Task<CourseTile> Begin(int index) => tiles[index] ??= Task.Run(() => Compute(index));

    public void LetGo(int index)
    {
        if (!AreKept)
            tiles[index] = null;
    }
}
