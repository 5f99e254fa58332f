using System.Collections.Concurrent;
using Engine.Content;
using Game.World;
using Game.World.Courses;
using Xunit.v3;

namespace Game.Tests;

/// <summary>
/// What the tests of a process share, since each would otherwise spend most of its time on reading the same files and computing the same levels.
/// Whoever changes a file gets all that is read from then on alone.
/// </summary>
internal static class SharedContent
{
    private static readonly ConcurrentDictionary<string, object> Objects = [];
    private static readonly ConcurrentDictionary<CourseKey, PreparedCourse> Courses = [];

    /// <summary>The files as they are shipped.</summary>
    public static ContentIndex Shipped { get; } = new(ContentIndex.FindFolder());

    private static bool IsWanted =>
        (TestContext.Current.TestMethod as IXunitTestMethod)?.Method.IsDefined(typeof(OwnContentAttribute), false) != true
        && (TestContext.Current.TestClass as IXunitTestClass)?.Class.IsDefined(typeof(OwnContentAttribute), false) != true;

    public static void GiveTo(GameWorld world)
    {
        if (!IsWanted)
            return;

        var content = world.Get<ContentStore>();
        content.Reading = (file, decode) => IsShipped(content.Index) ? Read(file, decode) : decode(file);
        GiveLevelsTo(world);
    }

    /// <summary>For worlds whose settings come from the same files as their content.</summary>
    public static void GiveLevelsTo(GameWorld world)
    {
        if (IsWanted)
            LevelPreparation.Of(world).Compute = Prepare;
    }

    /// <summary>A store of what is shipped, for worlds that are no game.</summary>
    public static ContentStore Open()
    {
        var content = new ContentStore(Shipped).AddEngineTypes();
        if (IsWanted)
            content.Reading = Read;

        return content;
    }

    private static object Read(ContentFile file, Func<ContentFile, object> decode) => Objects.GetOrAdd(file.Path, _ => decode(file));

    private static PreparedCourse Prepare(CourseData data, SettingsStore settings, ContentStore content)
    {
        if (!IsShipped(content.Index))
            return CourseBuilder.Prepare(data, settings, content);

        var key = new CourseKey(data.Name, data.Palette, data.Lighting, data.Air);
        if (!Courses.TryGetValue(key, out var course) || course.IsPainted)
        {
            course = Courses[key] = CourseBuilder.Prepare(data, settings, content);
            course.Tiles.AreKept = true;
        }

        return course;
    }

    private static bool IsShipped(ContentIndex index) =>
        index.Files.Count == Shipped.Files.Count && index.Files.All(static file => Shipped.Find(file.Name) == file);

    /// <summary>All that games choose themselves in a shipped level.</summary>
    private sealed record CourseKey(string Level, string Palette, string Lighting, string Air);
}

/// <summary>For tests of how content and levels come and go: they get nothing that was read or computed before.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
internal sealed class OwnContentAttribute : Attribute;
