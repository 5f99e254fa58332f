/*
 * Answers a crash with chips, leaves and a swaying tree. OnCreated sets up two particle systems,
 * and the end of a run leads to Strike, which searches the scenery of the course for the item that
 * stands where the struck obstacle is. That item gives the chips their colours, and if it is tall
 * enough it also sheds leaves and is handed to the sway. LateUpdate moves the sway on until it
 * runs out, the run is reset or the component is disabled.
 */
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.World;
using Game.World.Scenery;

namespace Kestrun.Whirlix.Fx;

/// <summary>What a whirlix breaks on loses chips in its own colours. A tree also sways and drops leaves or snow.</summary>
public sealed class StruckScenery : Component, ILateUpdate
{
    private const int Chips = 26;
    private const int Leaves = 70;

    /// <summary>Lower things don't sway.</summary>
    private const float SwayingHeight = 2;

    private static readonly Material Solid = EffectMaterials.Solid();

    private readonly List<SceneryRenderer> scenery = [];
    private readonly TreeSway sway = new();
    private WhirlixController whirlix = null!;
    private ParticleSystem chips = null!;
    private ParticleSystem leaves = null!;

    public void LateUpdate() => sway.Advance(World.Clock.Delta);

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        chips = Add("Chips", new ParticleSystem
        {
            Mesh = ParticleMeshes.Ball,
            MaxParticles = Chips,
            Shape = new ParticleSphere(0.35f),
            Lifetime = new FloatRange(0.7f, 1.2f),
            Speed = new FloatRange(2, 6),
            Gravity = 9,
            Drag = 0.8f,
            Size = new FloatRange(0.07f, 0.2f),
        });
        leaves = Add("Leaves", new ParticleSystem
        {
            Mesh = ParticleMeshes.Leaf,
            MaxParticles = Leaves,
            Shape = new ParticleSphere(0.2f),
            Lifetime = new FloatRange(1.4f, 2.6f),
            Speed = new FloatRange(0.5f, 2),
            Gravity = 3.5f,
            Drag = 2,
            Size = new FloatRange(0.18f, 0.34f),
        });
    }

    protected override void OnEnabled()
    {
        whirlix.RunEnded += Strike;
        whirlix.RunReset += sway.End;
    }

    protected override void OnDisabled()
    {
        whirlix.RunEnded -= Strike;
        whirlix.RunReset -= sway.End;
        // No LateUpdate comes while this is disabled, so a tree that still sways would stay bent.
        sway.End();
    }

    /// <summary>
    /// Sets what both systems have in common. It runs after their initializers, so a value given
    /// there for one of these would be lost.
    /// </summary>
    private ParticleSystem Add(string name, ParticleSystem system)
    {
        system.Material = Solid;
        system.Facing = ParticleFacing.Tumbling;
        system.LargestView = ParticleSystem.SmallView;
        system.SpinDegrees = new FloatRange(-500, 500);
        system.SizeOverLife = Curve.FadeOut(0.8f);
        return Transform.AddBurst(name, system);
    }

    private void Strike(RunResult run)
    {
        if (whirlix.Crash is not { } crash || World.FindFirst<LevelCourse>() is not { } course)
            return;

        scenery.Clear();
        course.Object.CollectInChildren(scenery);
        foreach (var stretch in scenery)
        {
            // A negative index means that this stretch has no item there. 0 is the first item and
            // counts.
            if (stretch.IndexAt(crash.Obstacle.Transform.Position) is >= 0 and var found)
                Strike(stretch, found, crash);
        }
    }

    private void Strike(SceneryRenderer stretch, int struck, in CrashSite crash)
    {
        var item = stretch[struck];
        var mesh = item.Model.Finest.Mesh!;
        chips.StartColors = ChipsAt(mesh, item.Matrix, crash.Place);
        chips.EmitAt(crash.Place, Chips, (crash.Away * 2) + new Vector3(0, 2.5f, 0));
        if (item.Bounds.Size.Y < SwayingHeight)
            return;

        DropLeaves(item);
        // There is one sway for all trees: Begin first stands the previous one upright.
        sway.Begin(stretch, struck, crash.Approach);
    }

    /// <summary>In the colour of the surface there, lighter and darker.</summary>
    private static ColorGradient ChipsAt(Mesh mesh, in Matrix4x4 place, Vector3 point)
    {
        // The vertices are in the mesh's own space, so the point is brought there once instead of
        // moving each vertex into the world.
        Matrix4x4.Invert(place, out var toMesh);
        point = Vector3.Transform(point, toMesh);
        var nearest = 0;
        for (var i = 1; i < mesh.Positions.Length; i++)
        {
            if (Vector3.DistanceSquared(mesh.Positions[i], point) < Vector3.DistanceSquared(mesh.Positions[nearest], point))
                nearest = i;
        }

        Color color = mesh.Colors[nearest] with { A = 255 };
        return ColorGradient.Fade(Color.Lerp(color, Color.Black, 0.2f), Color.Lerp(color, Color.White, 0.35f));
    }

    /// <summary>From all over the crown, each in the colour that it had there.</summary>
    private void DropLeaves(in SceneryItem tree)
    {
        var node = tree.Model.Finest;
        // The index of the crown's material serves below as that of its submesh, so both lists
        // must keep the same order. It is -1 for things without leaves or snow, which then drop
        // nothing.
        var crown = node.Materials.Select(static material => material.Name).ToList().FindIndex(static name => name is "leaf" or "snow");
        if (crown < 0)
            return;

        var (mesh, part) = (node.Mesh!, node.Mesh!.SubMeshes[crown]);
        var random = World.NewRandom();
        for (var i = 0; i < Leaves; i++)
        {
            // Picks from the index range of the crown alone, so the rest of the mesh gives no
            // leaves. A vertex that several triangles share comes up more often.
            var corner = mesh.Indices[part.FirstIndex + random.Next(part.IndexCount)];
            leaves.StartColor = mesh.Colors[corner] with { A = 255 };
            leaves.EmitAt(Vector3.Transform(mesh.Positions[corner], tree.Matrix), 1, Vector3.Zero);
        }
    }
}
