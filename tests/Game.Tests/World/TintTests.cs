/*
 * Checks that Tint.Distance turns the alpha of vertex colours into a U of 1 for walls and 0 for
 * windows, and leaves the colours themselves alone.
 */
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Game.World.Scenery;

namespace Game.Tests.World;

public sealed class TintTests
{
    [Fact]
    public void The_light_of_the_level_falls_on_a_far_palace_but_not_on_the_windows_in_it()
    {
        // The same RGB for both, so only alpha can tell them apart.
        var (wall, window) = (new Color32(200, 180, 160, 255), new Color32(200, 180, 160, 0));
        var mesh = new Mesh("Palace")
        {
            Positions = [new(0, 100, 0), new(9, 100, 0), new(9, 90, 0)],
            Normals = [Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ],
            Colors = [wall, window, wall],
        };
        mesh.SetTriangles([0, 1, 2]);

        var seen = Tint.Distance(new ModelNode { Name = "Palace", Mesh = mesh }).Mesh!;

        Assert.Equal([wall, window, wall], seen.Colors);
        Assert.Equal([Vector2.UnitX, Vector2.Zero, Vector2.UnitX], seen.Uv);
    }
}
