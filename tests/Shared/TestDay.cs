using System.Globalization;

namespace Tests;

/// <summary>All games of the tests begin on this day, since each day brings other quests, and midnight new ones.</summary>
internal sealed class TestDay : TimeProvider
{
    /// <summary>DAY=3 tries the third day after it.</summary>
    public static readonly DateTime Noon = new DateTime(2030, 5, 7, 12, 0, 0, DateTimeKind.Utc)
        .AddDays(int.Parse(global::System.Environment.GetEnvironmentVariable("DAY") ?? "0", CultureInfo.InvariantCulture));

    public override DateTimeOffset GetUtcNow() => Noon;
}
