/*
 * Builds the covers, bar, cross and veil that lie over a film, and plays the ends that a film can
 * have. FilmScreen sets Progress in each frame, lifts the veil at the start, calls ShowReward or
 * ShowLoss if there is something to win, and at last Clear, after which it lifts the veil once
 * more. All motion is unscaled, so it doesn't depend on the speed of the game's time.
 */
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Films;

/// <summary>What lies over a film: how long it still lasts, the way out, and the reward.</summary>
internal sealed class FilmFrame
{
    private readonly UiRect root;
    private readonly CanvasGroup bar;
    private readonly ProgressBar progress;
    /// <summary>
    /// Null, like the confetti, when there is nothing to win.
    /// </summary>
    private readonly Image? gift;
    private readonly Image veil;
    private readonly Confetti? confetti;
    /// <summary>
    /// Null until ShowReward has made it.
    /// </summary>
    private UiRect? prize;

    public FilmFrame(UiRect root, bool hasReward)
    {
        this.root = root;
        // Nothing below the film hears of a press.
        AddCover("Film", Color.Clear);
        Anywhere = AddCover("Anywhere", Color.Clear).Object.Add(new Button { IsWholeScreen = true });
        // Or the cross would have the focus, and Enter, pressed once too often, would cost the reward.
        Anywhere.Object.IsActiveSelf = hasReward;
        bar = root.NewChild("Bar").At(Theme.Margin, 1800, CanvasSpace.Width - (2 * Theme.Margin), 60).Object.Add<CanvasGroup>();
        progress = ProgressBar.Add(bar.Rect, "Time", height: 30);
        // Shorter with a reward, to leave its end to the gift.
        progress.Rect.At(0, 15, hasReward ? 900 : 992, 30);
        if (hasReward)
        {
            gift = bar.Rect.AddIcon("gift");
            gift.Rect.Around(930, 22, 112, 112);
            confetti = Confetti.Add(root);
        }

        Cross = AddCross(WindowSide.Right(root));
        veil = AddCover("Veil", Theme.Ink);
        // It stays there when it has faded, and would otherwise catch the presses meant for the
        // cross.
        veil.IsHitTarget = false;
    }

    public Button Cross { get; }

    /// <summary>The whole window, for films with a reward.</summary>
    public Button Anywhere { get; }

    public float Progress { set => progress.Value = value; }

    public Tween FadeVeil(float alpha, float seconds) => veil.FadeTo(alpha, seconds).WithEase(Ease.Linear).Unscaled();

    /// <summary>Leaves nothing but the veil.</summary>
    public void Clear()
    {
        // The cover "Film" stays on, so the game still gets no presses while the veil lifts.
        bar.Object.IsActiveSelf = Cross.Object.IsActiveSelf = Anywhere.Object.IsActiveSelf = false;
        prize?.Object.IsActiveSelf = false;
        confetti?.Object.IsActiveSelf = false;
        // At once and not by a fade, because the caller destroys the stage right after this.
        veil.Alpha = 1;
    }

    /// <summary>The gift comes up, with a tick.</summary>
    public void ShowReward()
    {
        // Only made invisible, so FilmScreen can go on setting Progress.
        bar.Alpha = 0;
        prize = root.NewChild("Prize").Around(540, 560, 430, 430);
        prize.AddImage("Rays", new RaysSprite(Theme.Gold)).Rect.Hang(new Vector2(0.5f), 0, 0, 1000, 1000);
        prize.AddIcon("gift", shadow: 10).Rect.Fill();
        var tick = prize.AddIcon("done", shadow: 8);
        tick.Rect.Hang(new Vector2(1, 0), -50, 60, 190, 190);
        Pop(prize.Transform, 0);
        // The tick starts while the gift, which takes 0.4 s, is still growing, and is done after
        // 0.68 s.
        Pop(tick.Transform, 0.28f);
        // Only a frame made with hasReward has confetti, so ShowReward must not be called on
        // another.
        confetti!.Play();
    }

    /// <summary>The gift turns grey and falls out of the picture.</summary>
    public void ShowLoss(float seconds)
    {
        if (gift is null)
            return;

        // Grey comes first: of 0.55 s it takes 0.165 s, while turn and fall last the whole time.
        gift.ColorTo(new Color(0.45f, 0.5f, 0.62f), seconds * 0.3f).Unscaled();
        gift.Transform.RotateLocalTo(Rotations.FromEuler(0, 0, -50), seconds).WithEase(Ease.InQuad).Unscaled();
        // InBack moves a little the other way first, so the gift rises before it drops by 320.
        gift.Rect.AnchoredYTo(gift.Rect.AnchoredPosition.Y - 320, seconds).WithEase(Ease.InBack, 3).Unscaled();
    }

    private static void Pop(Transform sign, float delay)
    {
        // Set before the delay begins, or the sign would be seen in full size until its turn
        // comes.
        sign.LocalScale = Vector3.Zero;
        sign.ScaleTo(1, 0.4f).WithEase(Ease.OutBack, 2.4f).WithDelay(delay).Unscaled();
    }

    private static Button AddCross(UiRect side)
    {
        var cross = side.AddImage("Close", new PillSprite(0.6f), isHitTarget: true);
        cross.Rect.Hang(Vector2.One, -Theme.Margin - 48, -Theme.Margin - 48, 96, 96);
        cross.Rect.AddTouch(20, 20, 20);
        cross.Rect.AddIcon("close", shadow: 0).Rect.Fill(22, 22, 22, 22);
        // Escape does the same as a press on the cross.
        return cross.Object.Add(new Button { Key = Key.Escape, Tints = new ControlTints() });
    }

    private Image AddCover(string name, Color color)
    {
        var cover = root.NewChild<Image>(name);
        cover.Color = color;
        cover.Object.Add<WindowCover>();
        return cover;
    }
}
