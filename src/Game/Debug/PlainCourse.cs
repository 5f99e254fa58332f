using Engine.Content;
using Game.World;
using Game.World.Courses;

namespace Game.Debug;

/// <summary>A straight road over level land, in the colours of a level. Test scenes put on it what they show.</summary>
internal static class PlainCourse
{
    public static CourseData InColorsOf(int level, float length, ContentStore content)
    {
        var model = LevelScenes.Read(content, level);
        return new CourseData
        {
            Palette = model.Palette,
            Lighting = model.Lighting,
            Horizon = model.Horizon,
            Length = length,
            Road = [new(0), new(length)],
            Land = new LandShape { Hills = 0 },
        };
    }
}
