using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Fills the image beside it again and again, for what takes as long as it takes.</summary>
public sealed class LoadingAnimation : UiComponent
{
    private const float Seconds = 1.6f;

    private Tween? turn;

    /// <summary>Its beginning follows its end round before it fills anew, as a ring does.</summary>
    public bool RunsEmpty { get; init; }

    private Image Image => field ??= Object.Require<Image>();

    protected override void OnEnabled() => Fill();

    protected override void OnDisabled() => turn?.Kill();

    private void Fill()
    {
        (Image.FillAmount, Image.FillsClockwise) = (0, true);
        turn = TurnTo(1).OnComplete(RunsEmpty ? Empty : Fill);
    }

    private void Empty()
    {
        Image.FillsClockwise = false;
        turn = TurnTo(0).OnComplete(Fill);
    }

    private Tween TurnTo(float amount) => Image.FillTo(amount, Seconds).WithEase(Ease.OutCubic).Unscaled();
}
