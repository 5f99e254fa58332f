using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Widens the view with speed, and for a moment more with the launch, a boost or a jump.</summary>
internal sealed class ViewWidening(WhirlixController whirlix, WhirlixOnboardCameraHandlingSO handling)
{
    private Damped speed;
    private Damped kick;
    private ViewKick last;
    private float seconds;

    public float Degrees => speed.Value + kick.Value;

    private ViewKick? Launch => seconds < handling.LaunchWideningSeconds
        ? new ViewKick(handling.LaunchWideningDegrees, handling.LaunchWideningBlendInSeconds, handling.LaunchWideningBlendOutSeconds)
        : null;

    public void Update(float delta)
    {
        speed.Follow(handling.GetSpeedWidening(whirlix.GetPlanarSpeedKmh()), handling.SpeedWideningSmoothTime, delta);

        seconds += delta;
        var wanted = Wider(Launch, Wider(whirlix.Boost.ViewKick, whirlix.Ramps.ViewKick));
        last = wanted ?? last;
        var target = wanted?.Degrees ?? 0;
        kick.Follow(target, target > kick.Value ? last.BlendInSeconds : last.BlendOutSeconds, delta);
    }

    /// <summary>For the view of a run that begins now.</summary>
    public void Reset()
    {
        seconds = 0;
        speed.Set(0);
        kick.Set(0);
    }

    private static ViewKick? Wider(ViewKick? one, ViewKick? other) => other is null || one?.Degrees >= other?.Degrees ? one : other;
}
