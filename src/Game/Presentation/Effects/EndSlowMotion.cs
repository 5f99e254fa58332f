using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Lets the game nearly stand still when the whirlix breaks apart or goes through the finish, and then come back to its speed. The steps of
/// physics stay the same, there are only fewer to a picture.
/// </summary>
public sealed class EndSlowMotion : Component, IFrameUpdate
{
    private Curve speed = Curve.Constant(1);
    private float? seconds;
    private float shown = 1;

    private WhirlixEffectsSettings Settings => field ??= World.Settings<WhirlixEffectsSettings>();

    public void FrameUpdate()
    {
        // Whoever else has set the clock meanwhile, such as a lost connection, is right.
        if (World.Clock.TimeScale != shown)
            seconds = null;

        if (seconds is { } before)
            ShowAt(before + World.Clock.UnscaledDelta);
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += Begin;
        CurrentWhirlix.Instance.RunReset += End;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= Begin;
        CurrentWhirlix.Instance.RunReset -= End;
        End();
    }

    private void Begin(RunResult run)
    {
        if (World.Clock.TimeScale != 1 || CurrentWhirlix.Instance.Controller is not { } whirlix || !(run.HasWon || whirlix.IsDisassembled))
            return;

        speed = whirlix.IsDisassembled ? Settings.CrashSlowMotion : Settings.WinSlowMotion;
        ShowAt(0);
    }

    /// <summary>Whoever starts again at once isn't slowed down.</summary>
    private void End()
    {
        if (seconds is not null && World.Clock.TimeScale == shown)
            Show(1);

        seconds = null;
    }

    private void ShowAt(float now)
    {
        seconds = speed.Keys is [.., var last] && now < last.Time ? now : null;
        Show(seconds is null ? 1 : MathF.Max(speed.At(now), 0));
    }

    private void Show(float speed) => World.Clock.TimeScale = shown = speed;
}
