using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Game.World.Lighting;
using Game.World.Scenery;

namespace Game.Tests.World;

public sealed class TintTests
{
    [Fact]
    public void Night_dims_a_far_palace_but_not_the_windows_in_it()
    {
        var (wall, window) = (new Color32(200, 180, 160, 255), new Color32(200, 180, 160, 0));
        var mesh = new Mesh("Palace")
        {
            Positions = [new(0, 100, 0), new(9, 100, 0), new(9, 90, 0)],
            Normals = [Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ],
            Colors = [wall, window, wall],
        };
        mesh.SetTriangles([0, 1, 2]);

        var night = new EnvironmentLighting { SunColor = Color.FromHex("C9D6FF"), SkyLow = Color.FromHex("3D55A8") };
        var seen = Tint.Distance(new ModelNode { Name = "Palace", Mesh = mesh }, night).Mesh!.Colors;

        Assert.InRange(seen[0].R, 0, 130);
        Assert.Equal(window, seen[1]);
    }
}
