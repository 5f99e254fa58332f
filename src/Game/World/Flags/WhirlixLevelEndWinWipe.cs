using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Game.World;

namespace Kestrun.Whirlix.Fx;

/// <summary>Opens a curtain: a hole grows from where the whirlix went through, until nothing is left.</summary>
/// <param name="curtain">Upright and across the course. Its material has the values of the wipe.</param>
public sealed class WhirlixLevelEndWinWipe(Renderer curtain) : Component
{
    private static readonly ShaderProperty Center = "_WipeCenterWS";
    private static readonly ShaderProperty Radius = "_WipeRadius";

    private Tween? opening;

    public bool IsPlaying => opening is { IsAlive: true };

    public void ResetWipe()
    {
        Stop();
        curtain.Overrides.Set(Radius, -1);
        curtain.Enabled = true;
    }

    public void Play(Vector3 winPoint)
    {
        Stop();
        var settings = World.Settings<RunFlagSettings>().Wipe;
        var bounds = curtain.Bounds;
        var center = Vector3.Clamp(winPoint, bounds.Min, bounds.Max);
        var toCorner = bounds.Extents + Vector3.Abs(center - bounds.Center);
        curtain.Overrides.Set(Center, center);
        var full = new Vector2(toCorner.X, toCorner.Y).Length() + settings.RadiusPaddingMeters;
        opening = World.Get<Tweens>()
            .Value(settings.FirstRadiusMeters, full, settings.DurationSeconds, radius => curtain.Overrides.Set(Radius, radius))
            .WithEase(settings.Ease).LinkedTo(Object).OnComplete(() => curtain.Enabled = false);
    }

    public void Stop() => opening?.Kill();

    protected override void OnDisabled() => Stop();
}
