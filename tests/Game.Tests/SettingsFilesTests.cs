using Engine.Content;
using Game.World.Courses;

namespace Game.Tests;

public sealed class SettingsFilesTests
{
    private readonly ContentIndex index = new(ContentIndex.FindFolder());

    [Fact]
    public void Every_settings_file_can_be_read_as_the_record_that_names_it() =>
        new SettingsStore(index).LoadAll(typeof(CourseData).Assembly);

    [Fact]
    public void Every_course_can_be_built_from_models_that_exist()
    {
        var missing = new HashSet<string>();
        foreach (var file in index.Files.Where(file => file.Name.StartsWith("levels/", StringComparison.Ordinal)))
        {
            var course = ContentJson.Read<CourseData>(file);
            missing.UnionWith(CourseScatter.Place(course, new CourseGround(course)).Select(placement => placement.Model));
        }

        missing.RemoveWhere(model => index.Find($"models/{model}.glb") is not null);
        Assert.Empty(missing);
    }
}
