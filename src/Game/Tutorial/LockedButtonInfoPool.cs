/*
 * Shows a short text above a button whenever GameEvents.LockedButtonTapped is raised. The
 * component listens only while it is enabled. Show takes a plate from the pool, sizes and places
 * it, and lets a tween raise it, fade it and give it back. The template at the end builds the
 * plates, and Show depends on the parts it puts there.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using MirelleAPI.Scripts.Builders;

namespace Tutorial.UI;

/// <summary>Lets what a button tells that can't be used float up from it and fade, above all screens.</summary>
public sealed class LockedButtonInfoPool : UiComponent
{
    /// <summary>
    /// Must equal the name in the PoolAsset attribute below; plates are taken and released under
    /// it.
    /// </summary>
    private const string Key = "LockedButtonInfoLabel";

    /// <summary>Between a button and the middle of a text just above it.</summary>
    private const float Height = 44;

    /// <summary>
    /// Added to the measured text. The label is inset by 16 on each side, which leaves 16 to spare.
    /// </summary>
    private const float Margin = 48;
    private const float MostWidth = 520;

    /// <summary>Below icons that fly to their counters.</summary>
    private const int SortingOrder = 98;

    public static void Add(Transform parent) =>
        new SceneObject("Told by buttons", parent).Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill().Object.Add<LockedButtonInfoPool>();

    protected override void OnEnabled() => GameEvents.LockedButtonTapped += Show;

    protected override void OnDisabled() => GameEvents.LockedButtonTapped -= Show;

    private void Show(string text, UiRect button)
    {
        var plate = ProjectBuilder.GetObjectFromPool(Key, Transform);
        var (rect, group, label) = (plate.Require<UiRect>(), plate.Require<CanvasGroup>(), plate.GetInChildren<Label>()!);
        var hint = World.Settings<HintSettings>().LockedButton;
        label.Text = text;
        // A text 300 wide gets a plate of 348. One of 600 is held at 520, where the label has 488
        // left and must shrink.
        rect.Size = rect.Size with { X = Math.Min(label.WidthOf(text) + Margin, MostWidth) };
        rect.Transform.Position = new Vector3(FindPlaceAbove(button, rect.Size.X) + new Vector2(0, hint.StartYPosition), 0);
        // A plate that was used before comes back from the pool faded out, so it has to be made
        // visible again.
        group.Alpha = 1;
        // Rise and fade end together: by default the rise takes 1 second, and the fade starts at
        // 0.5 and lasts the remaining 0.5. Only then is the plate released.
        World.Get<Tweens>().Sequence().Unscaled().LinkedTo(plate)
            .Append(rect.AnchoredYTo(rect.AnchoredPosition.Y + hint.MoveDistance, hint.MoveDuration).WithEase(Ease.OutQuad))
            .Insert(hint.FadeDelay, group.FadeTo(0, hint.MoveDuration - hint.FadeDelay))
            .OnComplete(() => ProjectBuilder.ReleaseObjectToPool(Key, plate));
    }

    /// <summary>Within the window.</summary>
    private Vector2 FindPlaceAbove(UiRect button, float width)
    {
        // Half the width is kept free on both sides: in a window from 0 to 1080, a plate of 520
        // has its middle between 260 and 820.
        var (bounds, window) = (button.BoundsIn(Transform), Ui.Space.Window);
        return new Vector2(
            Math.Clamp(button.WorldCenter.X, window.X + (width / 2), window.Right - (width / 2)),
            button.WorldCenter.Y + (bounds.Height / 2) + Height);
    }
}

[PoolAsset("LockedButtonInfoLabel")]
public sealed class LockedButtonInfoTemplate : Template
{
    public override void Build(SceneObject root)
    {
        // It floats over words and numbers.
        var plate = root.Add<Image>();
        (plate.Sprite, plate.IsHitTarget) = (new BoxSprite(Theme.Navy, radius: 30), false);
        // The width is set by Show for each text; the height of 60 stays.
        plate.Rect.Size = new Vector2(0, 60);
        var label = plate.Rect.AddText("Text", "", Theme.Plain(38));
        label.SmallestSize = 24;
        label.Rect.Fill(16, 0, 16);
        root.Add<CanvasGroup>();
    }
}
