using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>A wider view for a moment of speed.</summary>
/// <param name="Degrees">On top of the field of view.</param>
public readonly record struct ViewKick(float Degrees, float BlendInSeconds, float BlendOutSeconds);

/// <summary>Widens and narrows the view as <see cref="WhirlixController.ActiveViewKick"/> asks.</summary>
internal sealed class ViewWidening(WhirlixController whirlix)
{
    private Damped bonus;
    private ViewKick last;

    public float Degrees => bonus.Value;

    public void Update(float delta)
    {
        var kick = whirlix.ActiveViewKick;
        last = kick ?? last;
        var target = kick?.Degrees ?? 0;
        bonus.Follow(target, target > bonus.Value ? last.BlendInSeconds : last.BlendOutSeconds, delta);
    }

    public void Reset() => bonus.Set(0);
}
