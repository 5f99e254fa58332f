/*
 * Casts a ray from the camera through the pointer in each frame and plays the chosen effect where
 * it hits, until the button is released or the ray hits nothing.
 */
using Engine.Graphics;
using Engine.Input;
using Engine.Physics;
using Game.World.Ground;

namespace Game.Debug.Tools.Showcase;

/// <summary>Throws up particles wherever the mouse is, as long as its left button is held.</summary>
internal sealed class ClickRaycastParticleTester(Camera camera) : Component, IFrameUpdate
{
    private const float MaxDistance = 200;

    private PlayerInput input = null!;
    private PhysicsWorld physics = null!;
    private GroundColors colors = null!;
    private ShownEffect? playing;

    public IReadOnlyList<ShownEffect> Effects { get; private set; } = [];

    /// <summary>The place of the chosen one among <see cref="Effects"/>.</summary>
    public int Chosen { get; set; }

    public void FrameUpdate()
    {
        var ray = camera.ScreenRay(input.Pointer.Position);
        // The button is asked first, so no ray is cast while it is up.
        if (input.IsButtonHeld(0) && physics.RayCast(ray.Origin, ray.Direction, MaxDistance, out var hit))
        {
            playing = Effects[Chosen];
            playing.PlayAt(hit.Position, colors);
        }
        else
        {
            // Forgetting the effect means that Stop is called once, not in each idle frame.
            playing?.Stop();
            playing = null;
        }
    }

    protected override void OnCreated()
    {
        (input, physics, colors) = (World.Get<PlayerInput>(), World.Get<PhysicsWorld>(), new GroundColors(World));
        // FrameUpdate picks from this list by Chosen, which must therefore be a valid place in it.
        Effects = ShownEffect.MakeAll(Object);
    }
}
