using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;
using SkiaSharp;

namespace Tutorial.UI;

/// <summary>A golden ring around something, and if it is to be pressed a hand that taps on it.</summary>
public sealed class TutorialHighlight : UiComponent
{
    private const float FadeSeconds = 0.25f;
    private const float HandSize = 230;
    private const float TapSeconds = 0.35f;

    /// <summary>Turns a hand that comes from below until it lies level.</summary>
    private const float LevelDegrees = 45;

    /// <summary>From the middle of a price to that of the hand, whose finger ends on its edge.</summary>
    private static readonly Vector2 FromPointed = new(84, -84);

    private static readonly Vector2 Lifted = new(26, -34);

    private CanvasGroup group = null!;
    private Canvas[] others = null!;
    private Canvas canvas = null!;
    private CanvasGroup target = null!;
    private UiRect ring = null!;
    private UiRect handPlace = null!;
    private UiRect hand = null!;
    private UiRect pointed = null!;
    private Tween? beat;
    private Tween? tap;
    private Tween? firstTap;

    public bool IsShown { get; private set; }

    /// <param name="others">They are lifted as well, but below the ring.</param>
    public static TutorialHighlight Add(UiRect target, UiRect pointed, params IReadOnlyList<UiRect> others)
    {
        var frame = target.NewChild("Tutorial highlight").Fill();
        var ring = frame.AddImage("Ring", new TutorialRingSprite()).Rect.Fill();
        var handPlace = frame.NewChild("Hand");
        var hand = handPlace.AddIcon("hand", shadow: 8).Rect;
        var group = frame.Object.Add<CanvasGroup>();
        (group.Alpha, group.BlocksPointer, frame.Object.IsActiveSelf) = (0, false, false);
        return frame.Object.Add(new TutorialHighlight
        {
            group = group,
            canvas = target.Object.GetOrAdd<Canvas>(),
            target = target.Object.GetOrAdd<CanvasGroup>(),
            others = [.. others.Select(static other => other.Object.GetOrAdd<Canvas>())],
            ring = ring,
            handPlace = handPlace,
            hand = hand,
            pointed = pointed,
        });
    }

    /// <param name="order">Above which canvases the target is lifted; null leaves it where it is.</param>
    /// <param name="isToPress">A hand shows that. Otherwise it takes no press, and so no focus from the button that leads on.</param>
    public void Show(int? order, bool isToPress = true)
    {
        IsShown = true;
        handPlace.Object.IsActiveSelf = target.BlocksPointer = isToPress;
        (canvas.OverridesSorting, canvas.SortingOrder) = (order is not null, order + 2 ?? 0);
        foreach (var other in others)
            (other.OverridesSorting, other.SortingOrder) = (order is not null, order + 1 ?? 0);

        Object.IsActiveSelf = true;
        Fade(1);
    }

    public void Hide()
    {
        if (!IsShown)
            return;

        IsShown = false;
        target.BlocksPointer = true;
        if (Object.IsActive)
            Fade(0).OnComplete(Rest);
        else
            Rest();
    }

    protected override void OnEnabled()
    {
        beat = ring.Transform.Pulse(1.025f);
        PlaceHand();
        tap = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever()
            .Append(hand.AnchoredTo(FromPointed, TapSeconds).WithEase(Ease.InQuad))
            .Append(hand.Transform.ScaleTo(0.92f, 0.08f))
            .Append(hand.Transform.ScaleTo(1, 0.12f))
            .Append(hand.AnchoredTo(FromPointed + Lifted, TapSeconds).WithEase(Ease.OutQuad))
            .AppendPause(0.25f);
        firstTap = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).AppendPause(TapSeconds).AppendCall(Touch);
    }

    protected override void OnDisabled()
    {
        beat?.Kill();
        tap?.Kill();
        firstTap?.Kill();
    }

    private void Touch()
    {
        if (!handPlace.Object.IsActiveSelf)
            return;

        HapticService.PlayPreset(HapticPresetId.GuidePointLight);
        SoundService.Play(SoundPresetId.GuidePoint);
    }

    /// <summary>It comes from below, or from the side where the window ends there; from the right, if that has room.</summary>
    private void PlaceHand()
    {
        var place = Rect.ToLocal(pointed.WorldCenter) - Rect.Box.Center;
        handPlace.Hang(new Vector2(0.5f), place.X, place.Y, 0, 0);
        var hasRoom = pointed.WorldCenter.X + FromPointed.X + (HandSize / 2) < Ui.Space.Window.Right;
        handPlace.Transform.LocalScale = new Vector3(hasRoom ? 1 : -1, 1, 1);
        var isCutOff = pointed.WorldCenter.Y + FromPointed.Y + Lifted.Y - (HandSize / 2) < Ui.Space.Window.Y;
        handPlace.Transform.LocalRotation = Rotations.FromEuler(0, 0, isCutOff ? LevelDegrees * (hasRoom ? 1 : -1) : 0);
        hand.Hang(new Vector2(0.5f), FromPointed.X + Lifted.X, FromPointed.Y + Lifted.Y, HandSize, HandSize);
    }

    private Tween Fade(float alpha)
    {
        World.Get<Tweens>().Kill(group);
        return group.FadeTo(alpha, FadeSeconds).Unscaled();
    }

    /// <summary>Only now, or the target would lie under what is left of the dark layer.</summary>
    private void Rest()
    {
        Object.IsActiveSelf = false;
        foreach (var lifted in others.Append(canvas))
            lifted.OverridesSorting = false;
    }
}

/// <summary>A golden ring around a card, in a soft light.</summary>
public sealed record TutorialRingSprite : Sprite
{
    private const float Radius = 54;
    private const float Width = 20;
    private const float Blur = 90;

    /// <summary>The card's own outline stays.</summary>
    private const float Gap = 6;

    public TutorialRingSprite()
    {
        Overhang = new Padding(Width + (Blur * 2.2f));
        ColumnSlices = RowSlices = (Radius + 1, Radius + 1);
    }

    protected override float Detail => 0.7f;

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        using var hole = new SKRoundRect(SKRect.Inflate(box, Gap, Gap), Radius);
        canvas.ClipRoundRect(hole, SKClipOperation.Difference, antialias: true);
        var ring = SKRect.Inflate(box, Width, Width);
        canvas.FillShadow(ring, Radius + Width, Theme.Gold, Blur);
        canvas.FillBox(ring, Radius + Width - Gap, Theme.Gold);
    }
}
