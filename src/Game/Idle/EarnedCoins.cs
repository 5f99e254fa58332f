using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.RunEnd;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Tells below the balance what a run has earned, from its end until the next one. What lay on the road was told before.</summary>
public sealed class EarnedCoins : UiComponent
{
    private const float FadeSeconds = 0.2f;

    private CanvasGroup group = null!;
    private Label amount = null!;

    public static EarnedCoins Add(UiRect parent)
    {
        var row = parent.NewChild("Earned coins").At(52, 152, 420, 100);
        row.AddIcon("coin", shadow: 3).Rect.Around(40, 50, 84, 84);
        var amount = row.AddText("Amount", "", Theme.Display(84, Theme.Gold));
        amount.Alignment = new Vector2(0, 0.5f);
        amount.Rect.At(92, 0, 328, 100);
        return row.Object.Add(new EarnedCoins { group = row.Object.Add<CanvasGroup>(), amount = amount });
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += Tell;
        CurrentWhirlix.Instance.RunReset += Clear;
        Clear();
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= Tell;
        CurrentWhirlix.Instance.RunReset -= Clear;
    }

    private void Tell(RunResult run)
    {
        if (run.DisplayedReward < 1)
            return;

        amount.Text = NumberFormatter.Format(run.DisplayedReward, World.Settings<StoppedFlowSettings>().RunEarnedCurrencyFormat);
        group.FadeTo(1, FadeSeconds).Unscaled();
        group.Rect.Transform.Punch(1.18f, 0.06f, 0.35f);
    }

    private void Clear()
    {
        World.Get<Tweens>().Kill(group);
        (group.Alpha, amount.Text) = (0, "");
    }
}
