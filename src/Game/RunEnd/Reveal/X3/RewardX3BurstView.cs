using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Sound;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>The factor of a multiplied reward, on a star. It pops up, rises with a full turn, and flies into a coin.</summary>
public sealed class RewardX3BurstView : UiComponent
{
    private const float StartX = CanvasSpace.Width / 2;
    private const float StartY = 1450;
    private const float StarSize = 430;
    private const float LeanDegrees = 8;
    private const float RaysSize = 1060;

    private static readonly Color RaysLight = ResultBackdrop.GoldenLight with { A = 0.8f };

    private UiRect star = null!;
    private Label letters = null!;
    private Image rays = null!;
    private Tween? flight;

    /// <summary>
    /// The star flies before all that was added to the screen earlier. It shows until it is stopped for the first time, so it is painted
    /// behind the loading screen, not at the first advert.
    /// </summary>
    /// <param name="rewards">Part of the screen. Rays shine behind it.</param>
    public static RewardX3BurstView Add(UiRect screen, UiRect rewards)
    {
        var rays = ResultBackdrop.AddRays(screen, StartY - 120, RaysSize);
        rays.Transform.SiblingIndex = rewards.Transform.SiblingIndex;
        var star = screen.NewChild("x3").Fill().AddIcon("burst", shadow: 8).Rect;
        star.Around(StartX, StartY, StarSize, StarSize);
        var letters = star.AddText("Factor", "x3", Theme.Text(178));
        letters.SmallestSize = 100;
        letters.Rect.Around(StarSize / 2, 206, 310, 220);
        return star.ParentRect!.Object.Add(new RewardX3BurstView { star = star, letters = letters, rays = rays });
    }

    /// <returns>The way to the middle of the target, which may move meanwhile.</returns>
    public Tween Play(double factor, UiRect target, RewardX3BurstSettings settings)
    {
        Stop();
        letters.Text = GameUtility.FormatMultiplier((float)factor);
        star.Object.IsActiveSelf = rays.Object.IsActiveSelf = true;
        SoundService.Play(SoundPresetId.RewardX3Appear);
        var (body, top) = (star.Transform, star.WorldCenter + new Vector2(0, settings.RiseHeight));
        return flight = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).OnEnd(Rest)
            .Append(body.ScaleTo(settings.PopPeakScale, settings.PopInDuration).WithEase(settings.PopInEase, settings.PopInOvershoot))
            .Join(star.AnchoredYTo(star.AnchoredPosition.Y + settings.RiseHeight, settings.RiseDuration).WithEase(settings.RiseEase))
            .Join(body.TurnLocalBy(new Vector3(0, 0, settings.RotateDegrees), settings.RiseDuration).WithEase(settings.RotateEase))
            .Join(rays.FadeTo(RaysLight.A, settings.PopInDuration))
            .Append(World.Get<Tweens>().Value(0, 1, settings.FlyDuration, Fly).WithEase(settings.FlyEase))
            .Join(body.ScaleTo(0, settings.FlyDuration).WithEase(settings.ShrinkEase))
            .Join(rays.FadeTo(0, settings.FlyDuration));

        void Fly(float share) => body.Position = new Vector3(Vector2.Lerp(top, target.WorldCenter, share), 0);
    }

    public void Stop()
    {
        flight?.Kill();
        Rest();
    }

    protected override void OnDisabled() => Stop();

    /// <summary>Back at its place for the next reward.</summary>
    private void Rest()
    {
        star.Object.IsActiveSelf = rays.Object.IsActiveSelf = false;
        star.Around(StartX, StartY, StarSize, StarSize);
        star.Transform.LocalScale = Vector3.Zero;
        star.Transform.LocalRotation = Rotations.FromEuler(0, 0, LeanDegrees);
        rays.Color = RaysLight with { A = 0 };
    }
}
