using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Upgrades;

/// <summary>Light that flares up over a card, with what the player has just earned in it.</summary>
public sealed class RewardShine : UiComponent
{
    /// <summary>From the first gleam to the last.</summary>
    public const float Seconds = 2 * FadeSeconds;

    private const float FadeSeconds = 0.2f;

    private Image rays = null!;
    private Image glow = null!;
    private Image reward = null!;
    private Sequence? motion;

    /// <summary>From here the reward may fly on.</summary>
    public UiRect Middle => reward.Rect;

    /// <param name="y">Of the middle of the light, from the upper edge of the card.</param>
    public static RewardShine Add(UiRect card, string icon, float y)
    {
        var mask = card.NewChild<ShapeMask>("Shine");
        mask.Shape = new BoxSprite(Color.White, radius: 46);
        mask.Rect.Fill();
        var shine = mask.Object.Add<RewardShine>();
        shine.rays = AddLight(mask.Rect.AddImage("Rays", new RaysSprite(Color.FromHex("FFF6C0") with { A = 0.9f }, 12)), y, 620);
        shine.glow = AddLight(mask.Rect.AddImage("Glow", new GlowSprite(Color.FromHex("FFFBE0") with { A = 0.95f })), y, 340);
        shine.reward = AddLight(mask.Rect.AddIcon(icon, shadow: 8), y, 200);
        mask.Object.IsActiveSelf = false;
        return shine;
    }

    /// <summary>For several rewards side by side, of which only one needs the light.</summary>
    /// <param name="x">Of the reward, from the middle of the card.</param>
    public void Place(float x, bool isLit)
    {
        reward.Rect.AnchoredPosition = reward.Rect.AnchoredPosition with { X = x };
        rays.Object.IsActiveSelf = glow.Object.IsActiveSelf = isLit;
    }

    public void Play()
    {
        motion?.Kill();
        rays.Alpha = glow.Alpha = reward.Alpha = 0;
        Object.IsActiveSelf = true;
        motion = World.Get<Tweens>().Sequence().LinkedTo(Object).OnEnd(() => Object.IsActiveSelf = false);
        Fade(1);
        Fade(0);
    }

    protected override void OnDisabled() => motion?.Kill();

    private static Image AddLight(Image image, float y, float size)
    {
        image.Rect.Hang(new Vector2(0.5f, 1), 0, -y, size, size);
        return image;
    }

    private void Fade(float alpha) =>
        motion!.Append(rays.FadeTo(alpha, FadeSeconds)).Join(glow.FadeTo(alpha, FadeSeconds)).Join(reward.FadeTo(alpha, FadeSeconds));
}
