using Engine.Input;
using Engine.UI;
using Game.Economy;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Idle;

/// <summary>Offers a run its boost, once one was bought, and fires it at a press or with the space bar.</summary>
public sealed class PlayerBoostIngameButton : Component, IFrameUpdate
{
    private bool isAnnounced;

    [Inject]
    public BoosterSales Sales { get; set; } = null!;

    public required BoostButton Boost { get; init; }

    public void FrameUpdate() => Refresh();

    protected override void OnCreated()
    {
        // The boost is heard itself.
        (Boost.Button.Sound, Boost.Button.Key) = (null, Key.Space);
        Boost.Button.StateChanged += Fire;
    }

    protected override void OnEnabled()
    {
        isAnnounced = false;
        Refresh();
    }

    /// <summary>Already as the press begins: at this speed a click ends metres later.</summary>
    private void Fire(ControlState state, bool instant)
    {
        if (state == ControlState.Pressed)
            CurrentWhirlix.Instance.Controller?.Boost.TryStartBoost();
    }

    private void Refresh()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        // After the run it fades away with all that is beside it.
        Boost.Object.IsActiveSelf = Sales.Level > 0 && whirlix is { HasLaunched: true };
        var boost = whirlix?.Boost;
        var isReady = boost is { CanStartBoost: true };
        // Once a run: beside a cliff it comes and goes.
        if (isReady && !isAnnounced)
        {
            SoundService.Play(SoundPresetId.BoostReady);
            isAnnounced = true;
        }

        Boost.Show(isReady, remaining: boost is { IsBoostActive: true } ? boost.BoostRemainingFraction : null);
    }
}
