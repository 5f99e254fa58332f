using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;

namespace UI.Animation.Currency;

/// <summary>A reward that no counter on the screen shows, such as a boost: large in the middle for a moment, while the player goes on.</summary>
public sealed class ArrivingReward : UiComponent
{
    /// <summary>Where icons fly, above all popups.</summary>
    private const int SortingOrder = 99;

    private const float Size = 420;
    private const float ComeSeconds = 0.4f;
    private const float StaySeconds = 0.7f;
    private const float LeaveSeconds = 0.25f;

    private UiRect reward = null!;
    private UiRect rays = null!;
    private CanvasGroup group = null!;

    /// <summary>On the interface canvas; null begins in the middle.</summary>
    private Vector2? source;

    /// <param name="amount">As the type has it: hours, minutes, or how many.</param>
    /// <param name="source">On the interface canvas, like <see cref="UiRect.WorldCenter"/>.</param>
    public static void Show(GameWorld world, RewardType type, double amount, Vector2? source) => world.Build($"Arriving{type}", null, root =>
    {
        var screen = root.Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill();
        var group = root.Add<CanvasGroup>();
        group.BlocksPointer = false;
        var reward = screen.NewChild("Reward");
        reward.Size = new Vector2(Size);
        var rays = reward.AddImage("Rays", new RaysSprite(Color.FromHex("FFF0A8") with { A = 0.8f })).Rect;
        rays.Hang(new Vector2(0.5f), 0, 0, Size * 2.2f, Size * 2.2f);
        RewardPicture.Add(reward, Size / 2, Size / 2, Size).Show(type);
        var label = reward.AddText("Amount", GameUtility.RewardAmountLabel(type, amount), Theme.Display(150));
        label.Rect.Around(Size / 2, Size + 60, 800, 180);
        root.Add(new ArrivingReward { reward = reward, rays = rays, group = group, source = source });
    });

    protected override void OnEnabled()
    {
        var middle = reward.Transform.Position;
        if (source is { } place)
            reward.Transform.Position = new Vector3(place, 0);

        reward.Transform.LocalScale = new Vector3(0.3f);
        rays.Transform.RotateLocalTo(Rotations.FromEuler(0, 0, 40), ComeSeconds + StaySeconds + LeaveSeconds).WithEase(Ease.Linear).Unscaled();
        World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(reward.Transform.MoveTo(middle, ComeSeconds).WithEase(Ease.OutCubic))
            .Join(reward.Transform.ScaleTo(1, ComeSeconds).WithEase(Ease.OutBack))
            .AppendPause(StaySeconds)
            .Append(group.FadeTo(0, LeaveSeconds))
            .Join(reward.Transform.ScaleTo(1.25f, LeaveSeconds).WithEase(Ease.InCubic))
            .OnComplete(Object.Destroy);
    }
}
