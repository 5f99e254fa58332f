using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>
/// The place of the button that leads on from a reward. It stays empty while the rows count, then the button pops in and beats until it
/// is pressed.
/// </summary>
/// <remarks>The button moves itself when it is pressed, so it stands within what is scaled here.</remarks>
public sealed class RewardRevealContinueActionView : UiComponent
{
    private const float LeaveSeconds = 0.15f;

    private Tween? motion;

    public required QLButton Button { get; init; }

    public required Block Look { get; init; }

    public required LocalizedLabel Text { get; init; }

    public bool IsInteractable
    {
        get => Button.Interactable;
        set
        {
            Button.Interactable = value;
            Rest();
            if (value && Object.IsActive)
                motion = Transform.Pulse(Settings.IdleBeatScale, Settings.IdleBeatHalfDuration, Settings.IdleBeatEase);
        }
    }

    private ContinueButtonSettings Settings => field ??= World.Settings<RewardX3PresentationSettingsSO>().Continue;

    public static RewardRevealContinueActionView Add(UiRect screen, Tone tone, string term, float textSize, float radius, float lip)
    {
        var place = screen.NewChild("Continue");
        var block = Block.Add(place, "Button", tone, radius, lip);
        block.Rect.Fill();
        var label = block.Face.AddText("Text", "", Theme.Text(textSize));
        label.SmallestSize = 40;
        label.Rect.Fill(30, 0, 30);
        var button = block.AddControl<QLButton>();
        // Also for players who were using the mouse.
        (button.IsMain, button.Key) = (true, Key.Enter);
        return place.Object.Add(new RewardRevealContinueActionView
        {
            Button = button, Look = block, Text = label.Says(term, isUpperCase: true),
        });
    }

    public void PrepareHidden()
    {
        IsInteractable = false;
        Object.IsActiveSelf = false;
    }

    public async Task PlayPopIn(CancellationToken cancellation)
    {
        // It can't be pressed yet, but comes in its own colour.
        Look.TurnsGrey = false;
        Object.IsActiveSelf = true;
        IsInteractable = false;
        Transform.LocalScale = Vector3.Zero;
        motion = World.Get<Tweens>().Sequence().Unscaled()
            .Append(Transform.ScaleTo(Settings.PopPeakScale, Settings.PopUpDuration).WithEase(Settings.PopUpEase))
            .Append(Transform.ScaleTo(1, Settings.PopSettleDuration).WithEase(Settings.PopSettleEase));
        await motion.WaitForEnd(cancellation);
        IsInteractable = true;
        Look.TurnsGrey = true;
    }

    /// <summary>It has been pressed, and shrinks away.</summary>
    public void Leave()
    {
        Look.TurnsGrey = false;
        IsInteractable = false;
        motion = Transform.ScaleTo(0, LeaveSeconds).WithEase(Ease.InBack);
    }

    protected override void OnDisabled() => Rest();

    private void Rest()
    {
        motion?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
