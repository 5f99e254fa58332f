using Engine.Motion;
using Engine.UI;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Lets the name of a new part pop up on the label beside it, and away again.</summary>
public sealed class UpgradePartNameOverlayPresenter : Component
{
    private const float PeakScale = 1.08f;
    private const float PopSeconds = 0.18f;
    private const float SettleSeconds = 0.17f;
    private const float LeaveSeconds = 0.25f;

    private Label label = null!;

    /// <param name="seconds">How long the name stands still.</param>
    public void Show(string name, float seconds)
    {
        World.Get<Tweens>().Kill(this);
        label.Text = name;
        label.Alpha = 0;
        Transform.LocalScale = Vector3.Zero;
        World.Get<Tweens>().Sequence().WithTarget(this).LinkedTo(Object)
            .Append(Transform.ScaleTo(PeakScale, PopSeconds))
            .Join(label.FadeTo(1, PopSeconds))
            .Append(Transform.ScaleTo(1, SettleSeconds).WithEase(Ease.InOutQuad))
            .AppendPause(seconds)
            .Append(Transform.ScaleTo(0, LeaveSeconds).WithEase(Ease.InBack))
            .Join(label.FadeTo(0, LeaveSeconds));
    }

    protected override void OnCreated()
    {
        label = Object.Require<Label>();
        label.Alpha = 0;
    }
}
