using Engine.Input;
using Engine.UI;

namespace Game.UI;

/// <summary>Tells the hub of every press, release, click and turn of the wheel that meets the interface, wherever that is.</summary>
public sealed class UIAnyInputDetector : Component, IFrameUpdate
{
    private const double LongestClickSeconds = 0.25;

    private PlayerInput input = null!;
    private UserInterface userInterface = null!;
    private double pressedAt = double.NegativeInfinity;

    public void FrameUpdate()
    {
        var pointer = input.Pointer;
        if (pointer.IsPressed && IsOverUi(pointer.Position))
        {
            pressedAt = World.Clock.UnscaledTime;
            GameEvents.UiPointerDown.Raise();
        }

        if (pointer.IsReleased && IsOverUi(pointer.Position))
            Release();

        if (input.Wheel != Vector2.Zero && IsOverUi(pointer.Position))
            GameEvents.UiScroll.Raise();
    }

    protected override void OnCreated() => (input, userInterface) = (World.Get<PlayerInput>(), World.Get<UserInterface>());

    private bool IsOverUi(Vector2 position) => userInterface.TopmostAt(position) is not null;

    private void Release()
    {
        GameEvents.UiPointerUp.Raise();
        if (World.Clock.UnscaledTime - pressedAt <= LongestClickSeconds)
            GameEvents.UiClick.Raise();

        pressedAt = double.NegativeInfinity;
    }
}
