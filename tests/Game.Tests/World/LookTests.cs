/*
 * Checks what a course shows: snow on its props, and the effects, light and rain of single
 * stretches. Rises builds a rock with snow and returns a function that measures how far the snow
 * stands out from it. The tests of stretches set the whirlix' body at a given Z, step the course
 * twice and read the scene's state. All of them share one flat TestCourse, which is made for each
 * test and disposed after it.
 */
using System.Numerics;
using Engine.Graphics;
using Environment;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.World;

public sealed class LookTests : IDisposable
{
    private const string Rock = "props/Rock_Stone_1";

    private readonly TestCourse course = new TestCourse().Flat();

    public void Dispose() => course.Dispose();

    [Fact]
    public void Snow_lies_on_top_and_drifts_against_the_foot_only_if_it_shall()
    {
        var rise = Rises(new SnowOverlay { Angle = 60 });
        // The top gets a layer of about 12 cm, while the side stays bare, with its snow at or just
        // under the rock's face.
        Assert.InRange(rise(Vector3.UnitY, 0.5f), 0.12f, 0.13f);
        Assert.InRange(rise(Vector3.UnitX, 0), -0.02f, 0);

        rise = Rises(new SnowOverlay { Angle = 60, UseIntersection = true, IntersectionOffset = 0.5f });
        Assert.InRange(rise(Vector3.UnitY, 0.5f), 0.12f, 0.13f);
        // With the intersection on, the same side corner at the foot stands out by at least 5 cm.
        Assert.InRange(rise(Vector3.UnitX, 0), 0.05f, 0.13f);
    }

    [Fact]
    public void Effects_are_there_on_their_stretch_and_go_with_the_level()
    {
        // Set before the level is loaded, so that its stretches have a whirlix to follow.
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        var scene = RenderScene.Of(course.World);

        // The map ends before the image effect does, as 1680 shows. Going back to 1630 must bring
        // it back, so passing a stretch doesn't use it up.
        Assert.Equal((0, false), SeenAt(1600));
        Assert.Equal((1, true), SeenAt(1630));
        Assert.Equal((1, false), SeenAt(1680));
        Assert.Equal((1, true), SeenAt(1630));

        // Checked without another step, so effect and map must go along with the level at once.
        course.World.FindFirst<LevelCourse>()!.Object.DestroyNow();
        Assert.Equal((0, false), (scene.ImageEffects.Count, scene.Globals.GetTexture("_GlobalEffectRT") is not null));

        (int Effects, bool HasMap) SeenAt(float z)
        {
            course.Body.Position = new Vector3(0, 1, z);
            course.Step(2);
            return (scene.ImageEffects.Count, scene.Globals.GetTexture("_GlobalEffectRT") is not null);
        }
    }

    [Fact]
    public void A_stretch_can_have_a_light_and_rain_of_its_own()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        var level = course.World.FindFirst<LevelCourse>()!.Light!.Air;

        // 1575 lies on the stretch and the other two places before and behind it, so the level's
        // light must return and the rain must go.
        Assert.Equal((true, 0), SeenAt(1550));
        Assert.Equal((false, 1), SeenAt(1575));
        Assert.Equal((true, 0), SeenAt(1595));

        (bool IsLevels, int Rains) SeenAt(float z)
        {
            course.Body.Position = new Vector3(0, 1, z);
            course.Step(2);
            return (RenderScene.Of(course.World).Settings == level, course.World.FindAll<RainVfxIntensity>().Count());
        }
    }

    /// <summary>How far the snow stands out at the corner of a rock that faces most into a direction, from a height on.</summary>
    private Func<Vector3, float, float> Rises(SnowOverlay snow)
    {
        var rock = course.Put(new CourseLook { Z = 50, Model = Rock, SnowOverlayMesh = snow });
        course.Step(2);
        var cover = rock.GetAllInChildren<MeshRenderer>().First(static part => part.Object.Name == "Snow");
        var bare = cover.Transform.Parent!.Object.Require<MeshRenderer>().Mesh!;
        return (way, height) =>
        {
            // One index is used for both meshes, which needs the snow to keep the rock's corners
            // in their order. The height is taken from the bare rock and the direction from the
            // snow's normals.
            var corner = Enumerable.Range(0, bare.Positions.Length).Where(i => bare.Positions[i].Y >= height)
                .MaxBy(i => Vector3.Dot(cover.Mesh!.Normals[i], way));
            // The shift of the corner along its normal: 0.12 is snow that stands 12 cm out, and a
            // negative number is snow sunk into the rock.
            return Vector3.Dot(cover.Mesh!.Positions[corner] - bare.Positions[corner], cover.Mesh.Normals[corner]);
        };
    }
}
