using BrenvicV3;
using Engine.Content;
using Game.World.Courses;

namespace Game.Tests;

public sealed class SettingsFilesTests
{
    private readonly ContentIndex index = new(ContentIndex.FindFolder());

    [Fact]
    public void Every_settings_file_is_read_by_a_record_that_knows_all_its_fields() =>
        new SettingsStore(index).LoadAll(typeof(CourseData).Assembly, typeof(SDKConfiguration).Assembly);

    [Fact]
    public void Every_course_is_made_of_models_that_exist()
    {
        var missing = new HashSet<string>();
        foreach (var file in index.Files.Where(file => file.Name.StartsWith("levels/", StringComparison.Ordinal)))
        {
            var course = ContentJson.Read<CourseData>(file);
            missing.UnionWith(course.Scatter.SelectMany(rule => rule.Models));
            missing.UnionWith(course.Rows.Select(row => row.Model));
            missing.UnionWith(course.Props.Select(prop => prop.Model));
            missing.UnionWith(course.Horizon.Select(landmark => landmark.Model));
        }

        missing.RemoveWhere(model => index.Find($"models/{model}.glb") is not null);
        Assert.Empty(missing);
    }
}
