using Engine.Motion;
using Engine.UI;

namespace UI.Screens;

/// <summary>Tells that there is no connection, with a blinking sign, and lets the player try again.</summary>
public sealed class ConnectionScreen : UIScreen
{
    private const float BlinkSeconds = 1;

    private Tween? blink;

    public required Image Icon { get; init; }

    public required Button Retry { get; init; }

    protected override void OnEnabled()
    {
        Retry.Clicked += TryAgain;
        Icon.Alpha = 1;
        blink = Icon.FadeTo(0, BlinkSeconds).Forever(LoopKind.BackAndForth).Unscaled();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Retry.Clicked -= TryAgain;
        blink?.Kill();
    }

    private static void TryAgain() => GameEvents.RetryConnection.Raise();
}
