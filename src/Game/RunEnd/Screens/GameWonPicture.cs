/*
 * Builds and fills the picture that a win of the whole game shows. Add creates the parts once,
 * from the sky at the back to the panel in front, and hands those that change to the component.
 * Show can then be called for each such win: it writes the facts, centres those that have a text,
 * and shows or hides the panel about the next round. The rays turn only while the component is
 * enabled.
 */
using Engine.Motion;
using Engine.UI;
using Game.Levels;
using Game.UI;

namespace UI.Screens.Rewards;

/// <summary>What the player has done until the last win. What isn't known is 0, and isn't shown.</summary>
public readonly record struct GameWonStory(int Levels, int Runs, TimeSpan Played);

/// <summary>
/// The largest moment of the game, after the last level: the sky of an evening, the finished whirlix in a golden light, what it took to come here,
/// and what comes now.
/// </summary>
public sealed class GameWonPicture : UiComponent
{
    /// <summary>
    /// Rays, glow, whirlix and stars share this middle, so they move together.
    /// </summary>
    private const float WhirlixY = 680;
    private const float StoryY = 1125;
    private const float RaysTurnSeconds = 60;

    private static readonly Color SkyTop = Color.FromHex("3B1E8C") with { A = 0.90f };
    private static readonly Color SkyBottom = Color.FromHex("FF7A3D") with { A = 0.96f };

    private static readonly ParticleFlight Rising = new()
    {
        DirectionDegrees = 0,
        SpreadDegrees = 60,
        Speed = new(90, 260),
        Size = new(22, 58),
        SpinDegrees = new(-90, 90),
        LifeSeconds = new(1.4f, 2.6f),
        FadeStart = 0.5f,
    };

    private Image rays = null!;
    private IconNumber levels = null!;
    private IconNumber runs = null!;
    private IconNumber time = null!;
    private UiRect next = null!;
    private LocalizedLabel promise = null!;
    private Tween? turning;

    /// <param name="place">Behind all that a result has anyway.</param>
    public static GameWonPicture Add(UiRect place)
    {
        var sky = place.NewChild<Image>("Evening");
        (sky.Color, sky.BottomColor) = (SkyTop, SkyBottom);
        sky.Object.Add<WindowCover>();
        var rays = ResultBackdrop.AddRays(place, WhirlixY, size: 2300);
        // Tints this image only; the white sprite behind it is shared with other screens.
        rays.Color = ResultBackdrop.GoldenLight with { A = 0.6f };
        place.AddImage("Glow", new GlowSprite(ResultBackdrop.GoldenLight with { A = 0.9f })).Rect.Around(540, WhirlixY, 1150, 1150);
        AddStars(place);
        var whirlix = place.AddIcon("whirlix-won", shadow: 14);
        whirlix.Rect.Around(540, WhirlixY, 820, 820);
        whirlix.Object.Add<Swaying>();

        var title = Ribbon.Add(place, "", Tone.Yellow);
        title.Title.Says("LevelComplete/GameWon", isUpperCase: true);
        title.Rect.Around(540, 230, 880, Ribbon.Height);

        // The text inside keeps 40 free at the left and right (900 - 820 = 80) and 28 above and
        // below (190 - 134 = 56).
        var next = place.AddPanel("Next").Rect.At(90, 1400, 900, 190);
        var promise = next.AddText("Promise", "", Theme.Row(46));
        promise.SmallestSize = 30;
        promise.Rect.At(40, 28, 820, 134);
        // The fields are filled before the component is added, as OnEnabled needs the rays.
        return place.Object.Add(new GameWonPicture
        {
            rays = rays,
            levels = AddFact("Levels", "trophy"),
            runs = AddFact("Runs", "launcher"),
            time = AddFact("Time", "clock"),
            next = next,
            promise = promise.Says(""),
        });

        IconNumber AddFact(string fact, string icon) =>
            IconNumber.Add(place.AddImage(fact, new PillSprite()).Rect, icon, 84, Theme.Text(50), gap: 10, shadow: 3);
    }

    /// <param name="round">Null when the levels only begin again.</param>
    public void Show(GameWonStory story, LevelRound? round)
    {
        (IconNumber Place, string Text)[] facts =
        [
            (levels, $"{story.Levels}/{story.Levels}"),
            (runs, story.Runs > 0 ? $"{story.Runs}" : ""),
            (time, GameUtility.FormatDurationShort(TimeSpan.FromMinutes((int)story.Played.TotalMinutes))),
        ];
        const float width = 300;
        // The width of a plate and a gap of 24.
        const float step = 324;
        var known = facts.Count(static fact => fact.Text.Length > 0);
        // The middle of the first plate, so that the row is centred on 540 however many are known:
        // three stand at 216, 540 and 864, two at 378 and 702, one at 540.
        var x = 540 - (step * (known - 1) / 2);
        foreach (var (fact, text) in facts)
        {
            // The pill is the parent of the number, so hiding it hides icon and text too.
            var plate = fact.Rect.ParentRect!;
            // Set both ways, because an earlier call may have hidden the plate.
            plate.Object.IsActiveSelf = text.Length > 0;
            if (text.Length == 0)
                continue;

            plate.Around(x, StoryY, width, 84);
            fact.Show(text);
            // Only a shown plate moves the place on, so a missing fact leaves no hole in the row.
            x += step;
        }

        next.Object.IsActiveSelf = round is not null;
        promise.Term = round?.Promise ?? "";
    }

    /// <summary>
    /// One turn in 60 seconds is 6 degrees a second, kept even by the linear ease. Unscaled time
    /// lets it go on when the game's time is slowed or stopped.
    /// </summary>
    protected override void OnEnabled() => turning = World.Get<Tweens>()
        .Value(0, 360, RaysTurnSeconds, degrees => rays.Transform.LocalRotation = Rotations.FromEuler(0, 0, degrees))
        .WithEase(Ease.Linear).Unscaled().LinkedTo(Object);

    /// <summary>
    /// Each enabling starts a new tween, so the old one must end here, or two would set the same
    /// rotation.
    /// </summary>
    protected override void OnDisabled() => turning?.Kill();

    private static void AddStars(UiRect place)
    {
        // The stars rise around the whirlix, and are added before it so that they lie behind it.
        var stars = place.NewChild<UiParticles>("Stars");
        stars.Rect.Around(540, WhirlixY, 900, 560);
        (stars.Sprites, stars.Colors, stars.Flight) = ([Parts.Picture("star", shadow: 0)], [Color.White, ResultBackdrop.GoldenLight], Rising);
        (stars.Rate, stars.PlaysOnActivation, stars.StartsFull, stars.UsesUnscaledTime) = (14, true, true, true);
    }
}
