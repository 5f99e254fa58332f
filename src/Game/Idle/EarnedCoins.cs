/*
 * Listens to the current whirlix while enabled. The end of a run starts one sequence that fades
 * the row in, counts up the reward and places a sound for each coin heard; a reset kills that
 * sequence and empties the row.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.RunEnd;
using Game.UI;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Idle;

/// <summary>
/// Counts up below the balance what a run has earned, and shows it until the next one. What lay on the road was told before.
/// </summary>
public sealed class EarnedCoins : UiComponent
{
    private const float FadeSeconds = 0.1f;

    /// <summary>Coins that are heard to land on the sum, each higher than the last. A smaller sum has fewer, and is counted sooner.</summary>
    private const int MostHeard = 8;

    private CanvasGroup group = null!;
    private Label amount = null!;
    private UiRect icon = null!;
    private Sequence? counting;

    public static EarnedCoins Add(UiRect parent)
    {
        var row = parent.NewChild("Earned coins").At(44, 150, 500, 124);
        var icon = row.AddIcon("coin", shadow: 3).Rect;
        icon.Around(50, 62, 104, 104);
        var amount = row.AddText("Amount", "", Theme.Display(108, Theme.Gold));
        amount.Alignment = new Vector2(0, 0.5f);
        amount.Rect.At(112, 0, 388, 124);
        return row.Object.Add(new EarnedCoins { group = row.Object.Add<CanvasGroup>(), amount = amount, icon = icon });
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
        Clear();
    }

    private void Tell(RunResult run)
    {
        // Without a whole coin nothing starts, and the row stays as Clear left it.
        if (run.DisplayedReward < 1)
            return;

        var settings = World.Settings<StoppedFlowSettings>();
        // Never longer than the shortest wait of the stopped flow, so that the count can end
        // within it.
        var longest = MathF.Min(settings.RunEarnedCountSeconds, settings.GetShortestWait());
        // A reward of 4 with a longest count of 1.6 seconds has 4 heard coins in 0.8 seconds:
        // three land at 0.2, 0.4 and 0.6, and Finish comes at 0.8. With no time to count, only
        // Finish is heard.
        var heard = longest > 0 ? (int)Math.Min(run.DisplayedReward, MostHeard) : 1;
        var seconds = longest * heard / MostHeard;
        counting = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(group.FadeTo(1, FadeSeconds))
            .Join(amount.CountUpAbbreviated(0, run.DisplayedReward, seconds, settings.RunEarnedCurrencyFormat).WithEase(Ease.Linear));
        for (var coin = 1; coin < heard; coin++)
        {
            // A copy for each round: the calls run later, and would all see the last value of the
            // loop variable.
            var step = coin - 1;
            counting.InsertCall(seconds * coin / heard, () => Land(step));
        }

        // The last coin is left out of the loop because Finish stands for it, with a higher step
        // than any landing before.
        counting.InsertCall(seconds, () => Finish(heard));
    }

    private void Land(int step)
    {
        icon.Transform.Punch(1.2f, 0.03f, 0.04f);
        SoundService.Play(SoundPresetId.CoinLand, pitch: SoundScale.PitchAt(step));
    }

    private void Finish(int step)
    {
        group.Rect.Transform.Punch(1.25f, 0.06f, 0.35f);
        SoundService.Play(SoundPresetId.Collect, pitch: SoundScale.PitchAt(step));
    }

    private void Clear()
    {
        // Killed before the reset, or a running count would go on writing to the alpha and the
        // text.
        counting?.Kill();
        (group.Alpha, amount.Text) = (0, "");
    }
}
