/*
 * Builds a scene that shows one page of widgets at a time, in one of several languages. Build
 * makes the pools, the camera and the canvas, then adds GalleryPages, which creates its menu and
 * shows the first page. A press on a menu button moves one of two indices on, and Show destroys
 * the page on view and builds the chosen one anew from the table of builders. What a press changed
 * in a page's widgets is therefore gone after a change of page or language.
 */
using System.Reflection;
using Engine.Graphics;
using Engine.UI;
using Game.UI;
using MirelleAPI.Scripts.Builders;
using Tutorial.UI;
using UI.Screens;

namespace Game.Debug.Gallery;

/// <summary>Every widget in every state, to look at and to press: <c>./play --scene gallery</c>.</summary>
public static class GalleryScene
{
    public const string Name = "gallery";

    public static Task Build(SceneObject root, IProgress<float> progress, CancellationToken cancellation)
    {
        // Widgets take what comes and goes from its pools.
        ProjectBuilder.Create(root.World, Assembly.GetExecutingAssembly());
        // A camera without a world behind it shows the sky.
        new SceneObject("Camera", root.Transform).Add<Camera>();
        var canvas = new SceneObject("Gallery", root.Transform).Add<Canvas>();
        canvas.Rect.Fill();
        canvas.Object.Add<GalleryPages>();
        LockedButtonInfoPool.Add(root.Transform);
        return Task.CompletedTask;
    }
}

/// <summary>Shows one page at a time; the buttons at the bottom change page and language.</summary>
public sealed class GalleryPages : UiComponent
{
    /// <summary>
    /// The order here is the order in which "Next page" goes through them, beginning with the
    /// first. The name also becomes the name of the built object. Builders that take no words are
    /// wrapped in a lambda that drops them.
    /// </summary>
    private static readonly (string Name, Action<UiRect, GalleryWords> Build)[] Pages =
    [
        ("IDLE", IdlePage.Build),
        ("LAUNCH", LaunchPage.Build),
        ("UPGRADES", UpgradesPage.Build),
        ("BOOSTS", BoostsPage.Build),
        ("RUN", RunPage.Build),
        ("RESULT", ResultPage.Build),
        ("WIN", WinPage.Build),
        ("CHEST", ChestPage.Build),
        ("COUNTERS", CountersPage.Build),
        ("ENERGY", EnergyPage.Build),
        ("QUESTS", QuestsPage.Build),
        ("REWARDS", RewardsPage.Build),
        ("SHOP", ShopPage.Build),
        ("CONTROLS", ControlsPage.Build),
        ("LISTS", ListsPage.Build),
        ("TEXT", TextPage.Build),
        ("NUMBERS", static (page, _) => NumbersPage.Build(page)),
        ("EFFECTS", EffectsPage.Build),
        ("MOTION", MotionPage.Build),
        ("TUTORIAL", TutorialPage.Build),
        ("POPUPS", static (page, _) => PopupsPage.Build(page)),
        ("PANELS", PanelsPage.Build),
        ("SOUNDS", static (page, _) => SoundsPage.Build(page)),
        ("SIDE BUTTONS", SideButtonsPage.Build),
        ("PIECES", static (page, _) => PiecesPage.Build(page)),
        ("LOADING", static (page, _) =>
        {
            var picture = LoadingPicture.AddTo(page, new LoadingLabel());
            picture.Bar.Value = 0.4f;
            picture.News.Object.IsActiveSelf = true;
        }),
        ("ADVERTS", static (page, _) => AdvertsPage.Build(page)),
        ("DEBUG", static (page, _) => page.Object.Add<DebugPage>()),
    ];

    private int page;
    private int language;
    /// <summary>
    /// Null until the first Show, which therefore has nothing to destroy.
    /// </summary>
    private UiRect? shown;

    protected override void OnCreated()
    {
        var menu = Rect.NewChild("Menu").At(0, 1862, CanvasSpace.Width, 58);
        // The remainder wraps round: with 28 pages, index 27 is followed by 0.
        AddButton(menu, "Next page", 100, () => page = (page + 1) % Pages.Length);
        AddButton(menu, "Language", 980, () => language = (language + 1) % GalleryWords.All.Length);
        Show();
    }

    /// <summary>Small and quiet, so that they don't disturb the page.</summary>
    private void AddButton(UiRect menu, string name, float x, Action change)
    {
        var button = menu.AddImage(name, new PillSprite(), isHitTarget: true);
        button.Rect.Around(x, 29, 180, 50);
        button.Rect.AddText("Text", name, Theme.Plain(30));
        // The index has to move before Show, which reads it.
        button.Object.Add<Button>().Clicked += () =>
        {
            change();
            Show();
        };
    }

    private void Show()
    {
        shown?.Object.Destroy();
        var (name, build) = Pages[page];
        // Inside the lambda, page is the new object and no longer the index, so the table is read
        // outside it.
        var built = World.Build(name, Transform, page => build(page.Add<UiRect>().Fill(), GalleryWords.All[language]));
        // As the first of its siblings the page lies beneath the menu, which stays visible and can
        // be pressed.
        built.Transform.SiblingIndex = 0;
        shown = built.Require<UiRect>();
    }
}
