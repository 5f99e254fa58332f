using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Counts up what coins on the road have brought. Those of a quick row add up, and the next row begins anew.</summary>
public sealed class FoundCoins : UiComponent
{
    private const float FadeInSeconds = 0.12f;
    private const float CountSeconds = 0.27f;
    private const float StaySeconds = 0.46f;
    private const float FadeOutSeconds = 0.15f;

    private CanvasGroup group = null!;
    private Label amount = null!;
    private UiRect icon = null!;
    private Sequence? motion;
    private Tween? punch;
    private double total;

    public static FoundCoins Add(UiRect parent)
    {
        var row = parent.NewChild("Found coins").At(52, 246, 260, 72);
        var icon = row.AddIcon("coin", shadow: 3).Rect;
        icon.Around(34, 36, 64, 64);
        var amount = row.AddText("Amount", "", Theme.Display(58, Theme.Gold));
        amount.Alignment = new Vector2(0, 0.5f);
        amount.Rect.At(73, 1, 190, 70);
        return row.Object.Add(new FoundCoins { group = row.Object.Add<CanvasGroup>(), amount = amount, icon = icon });
    }

    public void Play(double coins)
    {
        if (coins <= 0)
            return;

        var before = total;
        total += coins;
        motion?.Kill();
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(group.FadeTo(1, FadeInSeconds * (1 - group.Alpha)).WithEase(Ease.Linear))
            .Join(amount.CountUpAbbreviated(before, total, CountSeconds, prefix: "+").WithEase(Ease.OutCubic))
            .AppendPause(StaySeconds)
            .AppendCall(() => total = 0)
            .Append(group.FadeTo(0, FadeOutSeconds).WithEase(Ease.Linear));
        punch?.Kill();
        punch = icon.Transform.Punch(1.3f, 0.05f, 0.16f);
    }

    protected override void OnEnabled()
    {
        GameEvents.RunCoinCollected += OnCollected;
        (group.Alpha, total) = (0, 0);
    }

    protected override void OnDisabled()
    {
        GameEvents.RunCoinCollected -= OnCollected;
        motion?.Kill();
        punch?.Kill(complete: true);
    }

    private void OnCollected(double coins)
    {
        if (CurrentWhirlix.Instance.Controller is { IsSpinning: true })
            Play(coins);
    }
}
