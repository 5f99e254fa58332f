using Game.Presentation;

namespace Kestrun.Whirlix;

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
