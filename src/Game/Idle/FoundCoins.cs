using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Counts up what coins on the road have brought. Those of a quick row add up, and the next row begins anew.</summary>
/// <remarks>It moves by itself, since a tween for each coin would be most of what a run leaves to the garbage collector.</remarks>
public sealed class FoundCoins : UiComponent, IFrameUpdate
{
    /// <summary>The icon does so with each coin.</summary>
    private const float SwellSeconds = 0.05f;
    private const float ShrinkSeconds = 0.16f;
    private const float Swollen = 1.3f;

    private CanvasGroup group = null!;
    private Label amount = null!;
    private UiRect icon = null!;
    private double before;
    private double total;
    private float sizeBefore = 1;

    /// <summary>How far it has faded in, 0 to 1.</summary>
    private float presence;

    /// <summary>Since the last coin.</summary>
    private float seconds = float.PositiveInfinity;

    private IdleScreenCoinCollectFeedbackSettings Settings => field ??= World.Settings<IdleScreenCoinCollectFeedbackSettings>();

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
        if (coins > 0)
            (before, total, sizeBefore, seconds) = (total, total + coins, icon.Transform.LocalScale.X, 0);
    }

    public void FrameUpdate()
    {
        var end = Settings.CountUpDuration + Settings.HoldDuration;
        if (seconds >= end && presence == 0)
            return;

        var delta = World.Clock.UnscaledDelta;
        seconds += delta;
        if (seconds < end)
        {
            presence = Numbers.MoveTowards(presence, 1, delta / Settings.FadeInDuration);
            Show();
        }
        else
        {
            presence = Numbers.MoveTowards(presence, 0, delta / Settings.FadeOutDuration);
            total = 0;
        }

        group.Alpha = Easing.At(Settings.FadeEase, presence);
    }

    protected override void OnEnabled()
    {
        GameEvents.RunCoinCollected += OnCollected;
        (group.Alpha, presence, total, seconds) = (0, 0, 0, float.PositiveInfinity);
        icon.Transform.LocalScale = Vector3.One;
    }

    protected override void OnDisabled() => GameEvents.RunCoinCollected -= OnCollected;

    private void OnCollected(double coins)
    {
        if (CurrentWhirlix.Instance.Controller is { IsSpinning: true })
            Play(coins);
    }

    private void Show()
    {
        var done = Easing.At(Settings.CountUpEase, Numbers.Clamp01(seconds / Settings.CountUpDuration));
        amount.SetAbbreviatedText(Settings.AmountPrefix, RewardAmounts.InWholeCoins(double.Lerp(before, total, done)));
        icon.Transform.LocalScale = new Vector3(seconds < SwellSeconds
            ? float.Lerp(sizeBefore, Swollen, Easing.At(Ease.OutQuad, seconds / SwellSeconds))
            : float.Lerp(Swollen, 1, Easing.At(Ease.OutCubic, Numbers.Clamp01((seconds - SwellSeconds) / ShrinkSeconds))));
    }
}
