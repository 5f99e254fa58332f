/*
 * Checks that the colour of what flies up follows the surface type and, once a level stands, the
 * land at that place. One GroundColors is asked before and after a LevelCourse joins the world, so
 * it has to notice the new level by itself.
 */
using System.Numerics;
using Engine.Content;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.Grass;
using Game.World.Ground;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

public sealed class GroundColorsTests
{
    [Fact]
    public void What_flies_up_has_the_colours_of_its_level_and_place()
    {
        using var course = new TestCourse();
        var colors = new GroundColors(course.World);
        var (meadow, sand) = (new Vector3(-20, 0, 60), new Vector3(20, 0, 60));
        Assert.True(IsGreen(colors.At(meadow, WhirlixSurfaceType.Grass)));

        // The patch spans 10 to 30 beside the road at z 40 to 80, so it holds the sand point (20,
        // 60) but not the meadow at -20.
        var data = new CourseData
        {
            Palette = "Palettes/Autumn", Length = 200, Road = [new(0), new(200)], Patches = [new() { FromZ = 40, ToZ = 80, FromU = 10, ToU = 30 }],
        };
        var prepared = CourseBuilder.Prepare(data, TestCourse.Settings, course.World.Get<ContentStore>());
        course.NewObject("level").Add(new LevelCourse(prepared, new GrassBrush(prepared, [])));

        Assert.False(IsGreen(colors.At(meadow, WhirlixSurfaceType.Grass)));
        Assert.Equal(prepared.Picture.ColorAt(sand.X, sand.Z), (Color32)colors.At(sand, WhirlixSurfaceType.Sand));
        Assert.Equal(prepared.Palette.Road, colors.At(sand, WhirlixSurfaceType.Asphalt));
        // An ice puddle on the road is no part of the land.
        Assert.True(colors.At(meadow, WhirlixSurfaceType.Ice) is var ice && ice.B > ice.R);
    }

    private static bool IsGreen(Color color) => color.G > color.R + 0.1f;
}
