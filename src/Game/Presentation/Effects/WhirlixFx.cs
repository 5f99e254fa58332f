using Engine.Content;
using Scriptables;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Something that is seen around the whirlix while it runs. It is gone at once when the whirlix is taken back, and while the
/// chosen quality leaves such things out.
/// </summary>
public abstract class WhirlixFx : Component, IFrameUpdate
{
    private SpinnerParticleFxGate gate = null!;
    private bool isGone = true;

    protected WhirlixController Whirlix { get; private set; } = null!;

    protected GameSetttingsSO Settings { get; private set; } = null!;

    /// <summary>It runs whole and by its own strength, as far as it is in one piece.</summary>
    protected bool IsUnderWay => Whirlix.HasLaunched && !Whirlix.IsCoasting && !Whirlix.IsDisassembled;

    public void FrameUpdate()
    {
        gate.LogIfChanged();
        if (gate.IsAllowed)
        {
            isGone = false;
            Show(World.Clock.Delta);
        }
        else if (!isGone)
        {
            Vanish();
        }
    }

    protected abstract void Show(float delta);

    /// <summary>Leaves nothing in the air nor on the ground.</summary>
    protected abstract void Clear();

    protected override void OnCreated()
    {
        Whirlix = Object.RequireInParents<WhirlixController>();
        Settings = World.Settings<GameSetttingsSO>();
        gate = SpinnerParticleFxGate.Of(World);
    }

    protected override void OnEnabled() => Whirlix.RunReset += Vanish;

    protected override void OnDisabled()
    {
        Whirlix.RunReset -= Vanish;
        Vanish();
    }

    private void Vanish()
    {
        isGone = true;
        Clear();
    }
}
