using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Game.World.LandShape;

namespace Game.Debug.Tools.Showcase;

/// <summary>
/// Flies around what is shown: the right mouse button turns the view, the middle one moves it, the wheel brings it closer. F, S and T show the
/// front, the side and the top.
/// </summary>
internal sealed class ShowcaseOrbitCamera(Camera camera) : Component, ILateUpdate
{
    /// <summary>For a way of the mouse as long as the window is high.</summary>
    private const float DegreesPerHeight = 270;

    /// <summary>Part of the distance that a line of the wheel leaves.</summary>
    private const float CloserPerLine = 0.88f;

    private const float Nearest = 0.3f;
    private const float Farthest = 500;
    private const float LowestPitch = -30;
    private const float AboveGround = 0.12f;

    /// <summary>Until half of the way is done.</summary>
    private const float HalfLifeSeconds = 0.06f;

    private PlayerInput input = null!;
    private Screen screen = null!;
    private View wanted = new(Vector3.Zero, Yaw: 35, Pitch: 15, Distance: 5);
    private View shown;

    public CourseLand? Land { get; set; }

    /// <summary>Of the picture, a metre away.</summary>
    private float HalfHeight => MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));

    /// <summary>Looks at all of it, from the side that it is seen from now.</summary>
    public void Frame(Bounds subject)
    {
        if (subject.IsEmpty)
            return;

        var narrowest = HalfHeight * MathF.Min(1, screen.Width / (float)screen.Height);
        shown = wanted = wanted with
        {
            Middle = subject.Center,
            Distance = Math.Clamp(0.9f * subject.Extents.Length() / narrowest, Nearest, Farthest),
        };
    }

    /// <summary>As players see it.</summary>
    public void LookFromFront() => LookFrom(0, 0);

    public void LookFromSide() => LookFrom(90, 0);

    public void LookFromTop() => LookFrom(0, 90);

    public void LateUpdate()
    {
        ReadKeys();
        ReadMouse();
        shown = View.Lerp(shown, wanted, 1 - MathF.Pow(0.5f, World.Clock.UnscaledDelta / HalfLifeSeconds));
        var rotation = Rotations.FromEuler(shown.Pitch, shown.Yaw, 0);
        var place = shown.Middle + Vector3.Transform(new Vector3(0, 0, -shown.Distance), rotation);
        if (Land is not null)
            place.Y = MathF.Max(place.Y, Land.Surface(place.X, place.Z) + AboveGround);

        Transform.SetPose(place, rotation);
    }

    protected override void OnCreated() => (input, screen) = (World.Get<PlayerInput>(), World.Get<Screen>());

    private void LookFrom(float yaw, float pitch)
    {
        // The short way round.
        shown = shown with { Yaw = yaw - Numbers.DeltaAngle(shown.Yaw, yaw) };
        wanted = wanted with { Yaw = yaw, Pitch = pitch };
    }

    private void ReadKeys()
    {
        if (input.IsPressed(Key.F))
            LookFromFront();
        else if (input.IsPressed(Key.S))
            LookFromSide();
        else if (input.IsPressed(Key.T))
            LookFromTop();
    }

    private void ReadMouse()
    {
        var way = input.Pointer.Delta / screen.Height;
        if (input.IsButtonHeld(1))
        {
            wanted = wanted with
            {
                Yaw = wanted.Yaw + (way.X * DegreesPerHeight),
                Pitch = Math.Clamp(wanted.Pitch - (way.Y * DegreesPerHeight), LowestPitch, 90),
            };
        }
        else if (input.IsButtonHeld(2))
        {
            // What is under the mouse stays there.
            var along = ((Transform.Right * way.X) + (Transform.Up * way.Y)) * (2 * HalfHeight * wanted.Distance);
            wanted = wanted with { Middle = wanted.Middle - along };
        }

        wanted = wanted with { Distance = Math.Clamp(wanted.Distance * MathF.Pow(CloserPerLine, input.Wheel.Y), Nearest, Farthest) };
    }

    private readonly record struct View(Vector3 Middle, float Yaw, float Pitch, float Distance)
    {
        public static View Lerp(in View from, in View to, float part) => new(
            Vector3.Lerp(from.Middle, to.Middle, part),
            float.Lerp(from.Yaw, to.Yaw, part),
            float.Lerp(from.Pitch, to.Pitch, part),
            float.Lerp(from.Distance, to.Distance, part));
    }
}
