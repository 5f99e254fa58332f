/*
 * Turns keys or a drag into a wish, and the wish into a heading and a step over the land.
 * FrameUpdate asks ReadDrag only when ReadKeys gives no direction, and lets Fall settle the height
 * last. The fall speed and the start of the drag carry over from frame to frame.
 */
using Engine.Input;
using Engine.UI;
using Game.World.LandShape;

namespace Game.Debug.Walk;

/// <summary>Lets the player walk over a course with the arrow keys, with WASD or by dragging.</summary>
public sealed class PlayerMover(CourseLand land) : Component, IFrameUpdate
{
    /// <summary>Pixels from where the drag began to full input.</summary>
    private const float FullDrag = 100;

    /// <summary>Part of the way in a second on which the beginning of the drag follows the pointer.</summary>
    private const float DragFollows = 5;

    /// <summary>Keeps who walks downhill on the ground.</summary>
    private const float GroundedSpeed = -2;

    private PlayerInput input = null!;
    private UserInterface userInterface = null!;
    private float verticalSpeed;
    private Vector2? dragStart;

    /// <summary>What is forward for the player.</summary>
    public Transform? CameraTransform { get; set; }

    public float MoveSpeed { get; set; } = 5;

    public float RotationSpeed { get; set; } = 10;

    public float Gravity { get; set; } = -9.81f;

    public void FrameUpdate()
    {
        var delta = World.Clock.Delta;
        var wish = ReadKeys();
        if (wish == Vector2.Zero)
            wish = ReadDrag(delta);

        var position = Transform.Position;
        if (wish.LengthSquared() > 1e-10f)
        {
            // Atan2 gets X first, so W alone is 0 degrees and D alone is 90. Only the direction of
            // the wish is used, so W with D walks at 45 degrees and no faster than W.
            var yaw = (MathF.Atan2(wish.X, wish.Y) * 180 / MathF.PI) + (CameraTransform?.Rotation.ToEuler().Y ?? 0);
            var current = Transform.Rotation.ToEuler().Y;
            // The clamp keeps a long frame from turning too far: at speed 10, 0.1 seconds complete
            // the turn. The step below uses yaw itself, so the path changes at once while the body
            // follows.
            Transform.Rotation = Rotations.FromEuler(0, current + (Numbers.DeltaAngle(current, yaw) * Numbers.Clamp01(RotationSpeed * delta)), 0);
            position += Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, yaw, 0)) * (MoveSpeed * delta);
        }

        Transform.Position = Fall(position, delta);
    }

    protected override void OnCreated() => (input, userInterface) = (World.Get<PlayerInput>(), World.Get<UserInterface>());

    private Vector3 Fall(Vector3 position, float delta)
    {
        var floor = land.Height(position.X, position.Z);
        // Without this reset gravity would add up for as long as the walker stands. A frame of
        // 0.02 seconds now falls at -2 - 0.196 = -2.196, and Max stops it at the floor.
        if (Transform.Position.Y <= floor && verticalSpeed < 0)
            verticalSpeed = GroundedSpeed;

        verticalSpeed += Gravity * delta;
        return position with { Y = MathF.Max(position.Y + (verticalSpeed * delta), floor) };
    }

    private Vector2 ReadKeys() => new(Axis(Key.D, Key.Right, Key.A, Key.Left), Axis(Key.W, Key.Up, Key.S, Key.Down));

    private int Axis(Key more, Key moreToo, Key less, Key lessToo) =>
        (input.IsHeld(more) || input.IsHeld(moreToo) ? 1 : 0) - (input.IsHeld(less) || input.IsHeld(lessToo) ? 1 : 0);

    private Vector2 ReadDrag(float delta)
    {
        var pointer = input.Pointer;
        // A press on the interface begins no drag, so clicking a button doesn't move the walker.
        if (pointer.IsPressed && !userInterface.IsPointerOver())
            dragStart = pointer.Position;
        else if (!pointer.IsHeld)
            dragStart = null;

        if (dragStart is not { } start)
            return Vector2.Zero;

        var way = pointer.Position - start;
        // In a frame of 0.02 seconds the start creeps 10 percent of the way to the pointer, so
        // turning back is felt before the pointer is back where it was pressed.
        dragStart = start + (way * Numbers.Clamp01(delta * DragFollows));
        // 50 pixels give a length of 0.5 and 200 give 1. The lower bound also avoids dividing by
        // zero.
        return way / MathF.Max(way.Length(), FullDrag);
    }
}
