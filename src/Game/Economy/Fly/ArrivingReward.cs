using Engine.Haptics;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using IAP;
using QL.Haptic;
using QL.Sound;

namespace UI.Animation.Currency;

/// <summary>A reward that has no counter on the screen, such as a boost: large in the middle for a moment, while the player goes on.</summary>
public sealed class ArrivingReward : UiComponent
{
    private const float Size = 420;
    private const float ComeSeconds = 0.4f;
    private const float StaySeconds = 0.7f;
    private const float LeaveSeconds = 0.35f;

    private UiRect reward = null!;

    /// <summary>Shine and words, which stay behind when it leaves.</summary>
    private CanvasGroup frame = null!;

    private Vector2? source;
    private UiRect? goal;

    /// <param name="source">On the interface canvas, like <see cref="UiRect.WorldCenter"/>. Null begins in the middle.</param>
    /// <param name="goal">What it is good for; it vanishes there. Null lets it vanish where it is.</param>
    public static void Show(
        GameWorld world, IAPRewardMap gift, Vector2? source, UiRect? goal) => world.Build($"Arriving{gift.RewardType}", null, root =>
    {
        var screen = root.Add(new Canvas { SortingOrder = CurrencyFlyAnimatorService.SortingOrder }).Rect.Fill();
        root.Add<CanvasGroup>().BlocksPointer = false;
        var reward = screen.NewChild("Reward");
        reward.Size = new Vector2(Size);
        var frame = reward.NewChild<CanvasGroup>("Frame");
        frame.Rect.Fill();
        // Words and prices of the screen below would run into those of the reward.
        frame.Rect.AddImage("Shade", new GlowSprite(Theme.Ink)).Rect.Hang(new Vector2(0.5f), 0, -70, Size * 2.6f, Size * 2.6f);
        frame.Rect.AddImage("Rays", new RaysSprite(Color.FromHex("FFF0A8") with { A = 0.8f }))
            .Rect.Hang(new Vector2(0.5f), 0, 0, Size * 2.2f, Size * 2.2f);
        var amount = GameUtility.RewardAmountLabel(gift.RewardType, gift.Quantity);
        frame.Rect.AddText("Amount", amount, Theme.Display(150)).Rect.Around(Size / 2, Size + 60, 800, 180);
        RewardPicture.Add(reward, Size / 2, Size / 2, Size).Show(gift);
        root.Add(new ArrivingReward { reward = reward, frame = frame, source = source, goal = goal });
    });

    protected override void OnEnabled()
    {
        var middle = reward.Transform.Position;
        if (source is { } place)
            reward.Transform.Position = new Vector3(place, 0);

        reward.Transform.LocalScale = new Vector3(0.3f);
        World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(reward.Transform.MoveTo(middle, ComeSeconds).WithEase(Ease.OutCubic))
            .Join(reward.Transform.ScaleTo(1, ComeSeconds).WithEase(Ease.OutBack))
            .AppendPause(StaySeconds)
            .Append(reward.Transform.MoveTo(goal.Exists() ? new Vector3(goal.WorldCenter, 0) : middle, LeaveSeconds).WithEase(Ease.InCubic))
            .Join(reward.Transform.ScaleTo(goal.Exists() ? goal.Size.X / Size : 0, LeaveSeconds).WithEase(Ease.InCubic))
            .Join(frame.FadeTo(0, LeaveSeconds / 2))
            .OnComplete(Leave);
    }

    private void Leave()
    {
        Object.Destroy();
        if (!goal.Exists())
            return;

        goal.Transform.Punch(1.3f, 0.06f, 0.2f);
        HapticService.PlayType(HapticType.Light);
        SoundService.Play(SoundPresetId.RewardX3CoinImpact, volume: 0.6f);
    }
}
