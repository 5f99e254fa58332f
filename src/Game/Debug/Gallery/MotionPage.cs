/*
 * Shows icons, a star, a list and two walkers, each with its own kind of motion. The upper icons
 * get their animation from a component and run without a press, while POP, AGAIN and MOVE start
 * theirs from a button. The buttons' handlers capture the elements built here, so they work on the
 * same objects at each press.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;
using UI.Screens.Rewards;

namespace Game.Debug.Gallery;

/// <summary>How single elements and rows come, go and ask for attention.</summary>
internal static class MotionPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddTitle("MOTION");
        AddIcon(page, "quest", 180).Badge = "3";
        AddIcon(page, "gift", 420).Object.Add<CornerBannerAttentionShake>();
        AddIcon(page, "chest", 660).Object.Add<ScaleAnimation>();
        AutoBotStateController.Add(page).Rect.Around(900, 320, 160, 160);
        AddPop(page);
        AddRows(page, words);
        AddMove(page);
    }

    private static IconButton AddIcon(UiRect page, string icon, float x)
    {
        var button = IconButton.Add(page, icon, Tone.Purple, icon, size: 160);
        button.Rect.Around(x, 320, 160, 160);
        return button;
    }

    private static void AddPop(UiRect page)
    {
        var star = page.AddIcon("star");
        star.Rect.Around(810, 560, 180, 180);
        star.Transform.LocalScale = new Vector3(1.3f);
        var pop = star.Object.Add<PopScaleVisibilityAnimator>();
        page.AddButton("POP", 330, 560).Clicked += () =>
        {
            // A press while the star is on its way out, or already gone, brings it back. Otherwise
            // it hides.
            if (pop.IsHiding || !pop.Object.IsActiveSelf)
                pop.Show();
            else
                pop.Hide();
        };
    }

    private static void AddRows(UiRect page, GalleryWords words)
    {
        var list = page.AddPanel("Panel").Rect.At(88, 690, 904, 810).NewChild<VerticalLayout>("Rows");
        (list.Padding, list.Spacing) = (new Padding(34), 14);
        list.Rect.Fill();
        foreach (var icon in (string[])["coin", "diamond", "energy", "chest", "wrench", "star"])
            RewardRow.Add(list.Rect, icon, words.Best).Amount.Text = "+100";

        // One intro serves all presses of the button, and it plays whatever children the list has
        // at that moment.
        var intro = new StaggeredLayoutIntro();
        page.AddButton("AGAIN", 540, 1560).Clicked += () => intro.PlayChildren(list.Rect);
    }

    /// <summary>A star goes a long way in a steady pace, to see whether it jerks. The coin above it takes a run first, and goes too far.</summary>
    private static void AddMove(UiRect page)
    {
        const float seconds = 5;
        // 540 units in 5 seconds make 108 units a second for the star.
        var way = new Vector3(540, 0, 0);
        var (star, coin) = (AddWalker(page, "star", 1768), AddWalker(page, "coin", 1674));
        // The places are noted once, before anything moves, so a press in the middle of a run
        // starts from the beginning and not from where the star happens to be.
        var (starPlace, coinPlace) = (star.LocalPosition, coin.LocalPosition);
        var tweens = page.World.Get<Tweens>();
        page.AddButton("MOVE", 210, 1740, width: 300).Clicked += () =>
        {
            // Ends a run that is still going, which would otherwise pull at the same transforms as
            // the new one.
            tweens.Kill(star);
            tweens.Kill(coin);
            star.LocalPosition = starPlace;
            star.MoveLocalTo(starPlace + way, seconds).WithEase(Ease.Linear).OnComplete(static () => GameLog.Info("MovementComplete"));
            // The tween itself is linear because the curve is worked out by hand: its control
            // values -0.3 and 1.3 lie outside 0 to 1, which takes the coin behind its start and
            // past its end. The coin needs no reset, as each step sets its place from coinPlace.
            // WithTarget lets Kill(coin) find this tween, and LinkedTo ties it to the coin's
            // object.
            tweens.Value(0, 1, seconds, time => coin.LocalPosition = coinPlace + (way * Easing.CubicBezierEase(time, 0.6f, -0.3f, 0.4f, 1.3f)))
                .WithEase(Ease.Linear).WithTarget(coin).LinkedTo(coin.Object);
        };
    }

    private static Transform AddWalker(UiRect page, string icon, float y)
    {
        var walker = page.AddIcon(icon);
        walker.Rect.Around(430, y, 90, 90);
        walker.Object.Add<LevelRewardAnimation>();
        return walker.Transform;
    }
}
