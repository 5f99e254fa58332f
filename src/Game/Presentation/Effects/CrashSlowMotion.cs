using Engine.Motion;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Lets the game nearly stand still when the whirlix breaks apart, and then come back to its speed. The steps of physics stay
/// the same, there are only fewer to a picture.
/// </summary>
public sealed class CrashSlowMotion : Component, IFrameUpdate
{
    /// <summary>Over real seconds.</summary>
    private static readonly Curve Speed = new(
        new CurveKey(0, 0.06f), new CurveKey(0.07f, 0.08f), new CurveKey(0.12f, 0.35f), new CurveKey(0.45f, 0.4f), new CurveKey(0.75f, 1));

    private float? seconds;
    private float shown = 1;

    public void FrameUpdate()
    {
        // Whoever else has set the clock meanwhile, such as a lost connection, is right.
        if (World.Clock.TimeScale != shown)
            seconds = null;

        if (seconds is not { } before)
            return;

        var now = before + World.Clock.UnscaledDelta;
        Show(Speed.At(now));
        seconds = now < Speed.Keys[^1].Time ? now : null;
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
        if (World.Clock.TimeScale != 1 || CurrentWhirlix.Instance.Controller?.IsDisassembled != true)
            return;

        seconds = 0;
        Show(Speed.At(0));
    }

    /// <summary>Whoever starts again at once isn't slowed down.</summary>
    private void End()
    {
        if (seconds is not null && World.Clock.TimeScale == shown)
            Show(1);

        seconds = null;
    }

    private void Show(float speed) => World.Clock.TimeScale = shown = speed;
}
