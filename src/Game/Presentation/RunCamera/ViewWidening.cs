using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Widens the view with speed, and for a moment more with a boost or a jump.</summary>
internal sealed class ViewWidening(WhirlixController whirlix, WhirlixOnboardCameraHandlingSO handling)
{
    private Damped speed;
    private Damped kick;
    private ViewKick last;

    public float Degrees => speed.Value + kick.Value;

    public void Update(float delta)
    {
        speed.Follow(handling.GetSpeedWidening(whirlix.GetPlanarSpeedKmh()), handling.SpeedWideningSmoothTime, delta);

        var wanted = Wider(whirlix.Boost.ViewKick, whirlix.Ramps.ViewKick);
        last = wanted ?? last;
        var target = wanted?.Degrees ?? 0;
        kick.Follow(target, target > kick.Value ? last.BlendInSeconds : last.BlendOutSeconds, delta);
    }

    public void Reset()
    {
        speed.Set(0);
        kick.Set(0);
    }

    private static ViewKick? Wider(ViewKick? one, ViewKick? other) => other is null || one?.Degrees >= other?.Degrees ? one : other;
}
