/*
 * Draws a disc of rays whose look follows the chest. OnCreated hangs the mesh with its material on
 * the object; each frame then turns the disc and writes new colours and reach into that same
 * material, from the chest's IsLit and Flash. Dusk and Middle also serve the camera and the veil
 * of the chest area.
 */
using Engine.Graphics;
using Game.Presentation;

namespace SpinnerChest.Idle;

/// <summary>Behind the chest: dusk, slowly turning rays and a soft light, which all become golden when it opens.</summary>
internal sealed class ChestBackdrop(SpinnerIdleFreeChestVisualController chest) : Component, IFrameUpdate
{
    public static readonly Color Dusk = Color.FromHex("2A1C74");
    public static readonly Color Middle = Color.FromHex("5B2FB8");

    private const float DegreesPerSecond = 7;
    /// <summary>
    /// Added in proportion to Flash: at 1 the rays turn with 7 + 130 = 137 degrees per second.
    /// </summary>
    private const float DegreesPerSecondOfFlash = 130;

    private static readonly (Vector4 Rays, Vector4 Glow, float Reach) Closed = (Light("B79BFF", 0.34f), Light("9C7BFF", 0.6f), 0.62f);
    private static readonly (Vector4 Rays, Vector4 Glow, float Reach) Open = (Light("FFF3C0", 0.6f), Light("FFE98A", 0.95f), 0.82f);

    // Its colours reach the screen as they are.
    private readonly Material material = new Material("rays", "Chest backdrop") { Queue = RenderQueue.Geometry - 100, Cull = CullMode.None }
        .Set("_Top", Light("241A66")).Set("_Middle", (Vector4)Middle).Set("_Bottom", (Vector4)Dusk);

    private float turned;

    public void FrameUpdate()
    {
        turned = Numbers.Repeat(turned + ((DegreesPerSecond + (chest.Flash * DegreesPerSecondOfFlash)) * World.Clock.Delta), 360);
        Transform.LocalRotation = Rotations.FromEuler(0, 0, turned);
        var (rays, glow, reach) = chest.IsLit ? Open : Closed;
        // IsLit switches the set at once, Flash swells it: lit with a Flash of 1, the reach is
        // 0.82 + 0.5 = 1.32.
        material.Set("_Rays", rays).Set("_Glow", glow).Set("_Reach", reach + (0.5f * chest.Flash));
    }

    protected override void OnCreated() =>
        Object.Add(new MeshRenderer { Mesh = RaysMesh.Disc, Material = material, ShadowCasting = ShadowCasting.Off, ReceivesShadows = false });

    private static Vector4 Light(string color, float strength = 1) => (Vector4)(Color.FromHex(color) with { A = strength });
}
