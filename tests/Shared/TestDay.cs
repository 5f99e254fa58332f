namespace Tests;

/// <summary>All games of the tests begin on this day, since each day brings other quests, and midnight new ones.</summary>
internal sealed class TestDay : TimeProvider
{
    public static readonly DateTime Noon = new(2030, 5, 7, 12, 0, 0, DateTimeKind.Utc);

    public override DateTimeOffset GetUtcNow() => Noon;
}
