using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Counts up what a coin on the road has brought. The next one begins anew.</summary>
public sealed class FoundCoins : UiComponent
{
    private const float FadeInSeconds = 0.12f;
    private const float CountSeconds = 0.27f;
    private const float StaySeconds = 0.46f;
    private const float FadeOutSeconds = 0.15f;

    private CanvasGroup group = null!;
    private Label amount = null!;
    private Sequence? motion;

    public static FoundCoins Add(UiRect parent)
    {
        var row = parent.NewChild("Found coins").At(52, 246, 260, 72);
        row.AddIcon("coin", shadow: 3).Rect.Around(34, 36, 64, 64);
        var amount = row.AddText("Amount", "", Theme.Display(58, Theme.Gold));
        amount.Alignment = new Vector2(0, 0.5f);
        amount.Rect.At(73, 1, 190, 70);
        return row.Object.Add(new FoundCoins { group = row.Object.Add<CanvasGroup>(), amount = amount });
    }

    public void Play(double coins)
    {
        motion?.Kill();
        group.Alpha = 0;
        if (coins <= 0)
            return;

        amount.Text = "+0";
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(group.FadeTo(1, FadeInSeconds).WithEase(Ease.Linear))
            .Append(amount.CountUpAbbreviated(0, coins, CountSeconds, prefix: "+").WithEase(Ease.OutCubic))
            .AppendPause(StaySeconds)
            .Append(group.FadeTo(0, FadeOutSeconds).WithEase(Ease.Linear));
    }

    protected override void OnEnabled()
    {
        GameEvents.RunCoinCollected += OnCollected;
        group.Alpha = 0;
    }

    protected override void OnDisabled()
    {
        GameEvents.RunCoinCollected -= OnCollected;
        motion?.Kill();
    }

    private void OnCollected(double coins)
    {
        if (CurrentWhirlix.Instance.Controller is { IsSpinning: true })
            Play(coins);
    }
}
