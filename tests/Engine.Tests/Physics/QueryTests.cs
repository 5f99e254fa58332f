/*
 * Checks what ray casts, sweeps, overlaps and ground samples report about small scenes. The tests
 * place colliders, ask the physics world or the ground itself, and mostly compare with distances
 * that follow from the sizes given. Results go into buffers that the caller owns, and the returned
 * count says how many entries belong to the query. Colliders just added are found without a step,
 * while those moved or scaled afterwards are queried after one.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class QueryTests : IDisposable
{
    private readonly PhysicsScene scene = new();
    /// <summary>
    /// Filled again by each cast, so distances and normals read from it belong to the last one.
    /// </summary>
    private readonly RayHit[] hits = new RayHit[8];

    public void Dispose() => scene.Dispose();

    [Fact]
    public void A_ray_gives_the_nearest_hits_in_order_by_layer_and_kind()
    {
        var ground = scene.Ground();
        var low = scene.Box(new Vector3(3, 3, 3), new Vector3(2, 0.2f, 2), layer: 4);
        var high = scene.Box(new Vector3(3, 5, 3), new Vector3(2, 0.2f, 2), layer: 6);
        scene.Box(new Vector3(3, 4, 3), new Vector3(2, 0.2f, 2), layer: 4).IsTrigger = true;
        scene.Box(new Vector3(3, 6, 3), new Vector3(2, 0.2f, 2)).Enabled = false;
        var top = scene.Top(new Vector3(3, 7, 3));

        // The trigger at height 4 is missing because it wasn't asked for, the box at 6 because it
        // is disabled.
        Assert.Equal([high, low, ground], Cast(20, ignored: top));
        Assert.Equal([top.Object.Require<Collider>(), high, low, ground], Cast(20));
        Assert.Equal(2, Cast(20, LayerMask.Of(4), triggers: true).Length);
        // From height 10 a reach of 5.5 ends at 4.5, above the low box. The high box has its upper
        // face at 5.1, hence the distance of 4.9 below.
        Assert.Equal([high], Cast(5.5f, ignored: top));
        Assert.Equal(4.9f, hits[0].Distance, 3);
        Assert.Equal(Vector3.UnitY, hits[0].Normal);
        // There are more hits than room, and the nearest must be the ones kept: the top, then the
        // high box.
        Assert.Equal(2, scene.Physics.RayCastAll(new Vector3(3, 10, 3), -Vector3.UnitY, 20, hits.AsSpan(0, 2)));
        Assert.Equal(high, hits[1].Collider);

        Collider[] Cast(float distance, int layers = LayerMask.All, bool triggers = false, RigidBody? ignored = null)
        {
            var count = scene.Physics.RayCastAll(new Vector3(3, 10, 3), -Vector3.UnitY, distance, hits, layers, triggers, ignored);
            return hits.Take(count).Select(hit => hit.Collider).ToArray();
        }
    }

    [Fact]
    public void Slanted_rays_hit_hills_where_the_ground_is()
    {
        static float Hills(float x, float z) => MathF.Sin(z * 0.1f) + MathF.Cos(x * 0.07f);
        var ground = scene.Ground(Hills);
        // The fixed seed repeats the same rays. The ground lies between -2 and 2, so a ray falls
        // by 14 and drifts sideways by 28 at most. From 60 that leads to 88, still on the tile
        // that ends at 128.
        var random = new Random(5);
        for (var i = 0; i < 1000; i++)
        {
            var origin = new Vector3(random.Next(-60, 60), 12, random.Next(-60, 60));
            var way = new Vector3((random.NextSingle() * 4) - 2, -1, (random.NextSingle() * 4) - 2);

            Assert.True(scene.Physics.RayCast(origin, way, 120, out var hit));
            Assert.True(ground.TrySample(hit.Position.X, hit.Position.Z, out var height, out var normal));
            Assert.Equal(height, hit.Position.Y, 3);
            Assert.InRange(Vector3.Dot(normal, hit.Normal), 0.99f, 1.001f);
        }
    }

    [Fact]
    public void Rays_meet_a_mesh_on_its_edges_too()
    {
        // Both triangles face up, which is why the ray from below finds nothing at the end.
        var mesh = new CollisionMesh(
            [new Vector3(0, 1, 0), new Vector3(2, 1, 0), new Vector3(2, 1, 2), new Vector3(0, 1, 2)], [0, 2, 1, 0, 3, 2]);
        var road = scene.Mesh(new Vector3(10, 0, 10), mesh);
        road.Transform.LocalScale = new Vector3(2, 1, 2);
        scene.Step();

        // Scaled, the square measures 4 by 4. The places are a corner, two points on the diagonal
        // that both triangles share, one on the outer edge and one inside.
        foreach (var place in new[] { new Vector2(0, 0), new Vector2(1, 1), new Vector2(4, 2), new Vector2(1, 3), new Vector2(0.5f, 0.5f) })
        {
            Assert.True(scene.Physics.RayCast(new Vector3(10 + place.X, 5, 10 + place.Y), -Vector3.UnitY, 9, out var hit));
            Assert.Equal(4, hit.Distance, 4);
        }

        Assert.False(scene.Physics.RayCast(new Vector3(11, 0, 11), Vector3.UnitY, 9, out _));
    }

    [Fact]
    public void A_landing_top_can_be_slowed_to_end_two_centimetres_above_the_ground()
    {
        scene.Ground();
        var top = scene.Top(new Vector3(0, 0.5f, 0));
        var gravity = scene.Physics.Gravity * 0.02f;
        // The step adds gravity before it moves the body, so the sweep looks along the velocity
        // that the step will really use.
        var next = new Vector3(0, -10, 0) + gravity;
        var sweeps = new SweepHit[8];

        Assert.Equal(1, scene.Physics.Sweep(top, next, 0.02f + (next.Length() * 0.02f), sweeps));
        Assert.Equal(0.1f, sweeps[0].Distance, 4);
        Assert.Equal(Vector3.UnitY, sweeps[0].Normal);

        // The ball hangs 0.1 above the ground and may use 0.08 of it in 0.02 seconds, which is a
        // speed of 4. The rest is taken off along the normal. Gravity is subtracted because the
        // step adds it again, and the top ends at 0.5 - 0.08 = 0.42.
        var excess = next.Length() - ((sweeps[0].Distance - 0.02f) / 0.02f);
        top.Velocity = next + (Vector3.UnitY * excess) - gravity;
        scene.Step();

        Assert.Equal(0.42f, top.Position.Y, 4);
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.035f)]
    public void The_joints_of_a_road_are_no_walls_for_a_body_that_lies_a_little_in_it(float depth)
    {
        scene.Mesh(Vector3.Zero, Shapes.Strip(3, 20, static _ => 0));
        var top = scene.Top(new Vector3(0.3f, PhysicsScene.BallFoot - depth, 5.4f));
        var sweeps = new SweepHit[8];

        // The way leads from z 5.4 to about 6.2, over the joint at 6, with the ball already sunk
        // into the road. An edge taken for a wall would show as a leaning normal.
        var count = scene.Physics.Sweep(top, new Vector3(9, -2.3f, 38), 0.8f, sweeps);

        Assert.NotEqual(0, count);
        Assert.All(sweeps.Take(count), hit => Assert.InRange(hit.Normal.Y, 0.9999f, 1.0001f));
    }

    [Fact]
    public void A_body_sweeps_with_all_its_colliders_and_leaves_itself_and_triggers_out()
    {
        var wall = scene.Box(new Vector3(0, 0, 10), new Vector3(4, 4, 1));
        var far = scene.Box(new Vector3(0, 0, 14), new Vector3(4, 4, 1));
        scene.Box(new Vector3(0, 0, 5), new Vector3(4, 4, 1)).IsTrigger = true;
        var top = scene.Top(Vector3.Zero);
        scene.Object("nose", new Vector3(0, 0, 1), top.Object).Add(new SphereCollider { Radius = 0.5f });
        var sweeps = new SweepHit[4];

        // The nose reaches to 1.5 and the wall begins at 9.5, which leaves 8; the ball alone would
        // have 9.1. Both spheres would meet both walls, yet each wall counts once.
        Assert.Equal(2, scene.Physics.Sweep(top, Vector3.UnitZ, 20, sweeps));

        Assert.Equal([wall, far], sweeps.Take(2).Select(hit => hit.Collider));
        Assert.Equal(8, sweeps[0].Distance, 3);
        Assert.InRange((sweeps[0].Normal + Vector3.UnitZ).Length(), 0, 1e-3f);
        Assert.Equal(0, scene.Physics.Sweep(top, Vector3.UnitZ, 7.9f, sweeps));
    }

    [Fact]
    public void Overlaps_find_each_collider_once_and_respect_the_buffer()
    {
        var ground = scene.Ground();
        var road = scene.Mesh(new Vector3(0, 0.1f, 0), Shapes.Strip(4, 20, _ => 0));
        var zone = scene.Box(new Vector3(0, 1, 5), Vector3.One);
        zone.IsTrigger = true;
        var found = new Collider[24];

        // The second vector holds half extents, so the box reaches from height 2 down to the
        // ground at 0. The results are sorted by Id to make the comparison independent of the
        // order in which they are found.
        Assert.Equal(3, scene.Physics.OverlapBox(new Vector3(0, 1, 5), new Vector3(1, 1, 3), Rotations.AngleAxis(20, Vector3.UnitY), found));
        Assert.Equal([ground, road, zone], found.Take(3).OrderBy(each => each.Id));
        Assert.Equal(2, scene.Physics.OverlapSphere(new Vector3(0, 1, 5), 1.2f, found, triggers: false));
        // A radius of 0.5 ends above the road and finds only the zone. The next sphere lies wholly
        // below the surface and still meets the ground, so a height field counts as solid
        // underneath.
        Assert.Equal(1, scene.Physics.OverlapSphere(new Vector3(0, 1, 5), 0.5f, found));
        Assert.Equal(1, scene.Physics.OverlapSphere(new Vector3(50, -5, 5), 0.5f, found));
        Assert.Equal(1, scene.Physics.OverlapSphere(new Vector3(0, 1, 5), 2, found.AsSpan(0, 1)));
    }

    [Fact]
    public void Queries_see_moved_things_after_the_next_step()
    {
        var holder = scene.Object("holder");
        var box = scene.Box(default, Vector3.One);
        box.Transform.SetParent(holder.Transform);
        holder.Transform.Position = new Vector3(30, 0, 0);
        // The box gets both changes through its parent. Stretched to a height of 4 around 0, it
        // ends at 2.
        holder.Transform.LocalScale = new Vector3(1, 4, 1);
        scene.Step();

        Assert.True(scene.Physics.RayCast(new Vector3(30, 9, 0), -Vector3.UnitY, 20, out var hit));
        Assert.Equal(2, hit.Position.Y, 4);
        Assert.Equal(2, box.Bounds.Max.Y, 4);
        Assert.False(scene.Physics.RayCast(new Vector3(0, 9, 0), -Vector3.UnitY, 20, out _));
    }

    [Fact]
    public void Ground_can_be_sampled_while_its_tile_is_off_but_not_over_holes()
    {
        var holes = new bool[4];
        holes[3] = true;
        var tile = scene.Object("tile", new Vector3(100, 10, 0));
        tile.IsActiveSelf = false;
        // Three samples a side over 4 by 8 make cells of 2 by 4, with heights rising by 1 a row
        // along z. The holes have one flag a cell; index 3 is the cell from (2, 4) to (4, 8).
        var ground = tile.Add(new HeightFieldCollider
        {
            Field = new HeightField([0, 0, 0, 1, 1, 1, 2, 2, 2], 3, new Vector2(4, 8), new Vector3(0, 5, 0), holes),
        });

        // The tile's 10, the offset of 5 and half a row's rise give 15.5. A rise of 1 in 4 leans
        // the normal by -0.25.
        Assert.True(ground.TrySample(101, 2, out var height, out var normal));
        Assert.Equal(15.5f, height, 4);
        Assert.Equal(-0.25f, normal.Z / normal.Y, 4);
        Assert.False(ground.TrySample(103, 6, out _, out _));
        Assert.False(ground.TrySample(99, 2, out _, out _));

        tile.IsActiveSelf = true;
        Assert.True(scene.Physics.RayCast(new Vector3(101, 50, 2), -Vector3.UnitY, 99, out _));
        Assert.False(scene.Physics.RayCast(new Vector3(103, 50, 6), -Vector3.UnitY, 99, out _));
    }
}
