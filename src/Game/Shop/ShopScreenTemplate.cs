/*
 * Builds the shop screen's object tree once, from back to front: the scrolling list with its wall,
 * then the awning and sign, then the bar with balances, energy pill and close button. Build makes
 * one ShopSection for each section in the settings and hands the same array to
 * ShopFeatureItemVisibility and to ShopScreen. ShopScreen comes last, because it needs the list,
 * the front and the sections complete.
 */
using Engine.Content;
using Engine.Input;
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using Game.UI;
using IAP.Shop;
using QL.Sound;
using SpinnerEnergySystem;

namespace UI.Screens;

/// <summary>A list of all that is for sale below an awning, with the player's balances above it.</summary>
[UIAsset("UIAssets-UI-Assets", "ShopScreen")]
public sealed class ShopScreenTemplate : Template
{
    private const float Middle = CanvasSpace.Width / 2;
    private const float ListTop = 336;
    private const float Margin = 40;

    /// <summary>Wider than any window.</summary>
    private const float Everywhere = 30 * AwningSprite.Width;

    private static readonly Color BarColor = Color.FromHex("2A48B0");

    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var view = screen.NewChild<ScrollView>("List");
        view.Rect.Fill(top: ListTop);
        view.RevealedAround = new Padding(Left: 0, Right: 0, Top: 90, Bottom: 50);
        // The wall goes in before the column of sections, so that the cards lie over it.
        AddWall(view.Rect);
        var list = view.Rect.NewChild<VerticalLayout>("Sections");
        (list.Spacing, list.Padding) = (27, new Padding(Left: 0, Right: 0, Top: 0, Bottom: 60));
        // With the pivot on the upper edge, the column grows downwards when the fitter changes its
        // height.
        list.Rect.Pivot = new Vector2(0.5f, 1);
        // ShopSection.Add reads its width from this rect, so the width must be set before the
        // sections are made. The height of 0 is only a start; the fitter replaces it.
        list.Rect.Hang(new Vector2(0.5f, 1), 0, 0, CanvasSpace.Width - (2 * Margin), 0);
        list.Object.Add<SizeFitter>().FitsHeight = true;
        view.Content = list.Rect;
        // Collected into an array at once, since each further pass over the bare query would add
        // all the sections to the list again.
        ShopSection[] sections = [.. root.World.Settings<ShopSO>().Sections.Select(section => ShopSection.Add(list.Rect, section))];
        list.Object.Add(new ShopFeatureItemVisibility { Sections = sections });
        var front = AddFront(screen);
        var energy = AddHead(screen);
        // Takes the first section that sells only energy. Without one, the pill gets no scroll
        // action here.
        if (Array.Find(sections, static section => section.SellsOnlyEnergy) is { } energySection)
            energy.Clicked += () => view.ScrollTo(energySection.Rect);

        root.Add(new ShopScreen { List = view, Front = front, Sections = sections });
        root.Add(new UIScreen { IsMadeOfSettings = true });
    }

    /// <summary>It belongs to the list, so that one can also pull and turn the wheel beside the cards.</summary>
    private static void AddWall(UiRect view)
    {
        var wall = view.NewChild<Image>("Wall");
        (wall.Color, wall.BottomColor) = (Color.FromHex("3F97F5"), Color.FromHex("1B3FA6"));
        wall.Object.Add<WindowCover>();
        // The large picture is that of the results.
        var rays = view.AddImage("Rays", new RaysSprite(Color.White, Count: 16));
        // Heights in the view count from ListTop, so 240 on the canvas becomes 240 - 336 = -96,
        // above the view's upper edge.
        rays.Rect.Around(Middle, 240 - ListTop, 1500, 1500);
        rays.Transform.LocalScale = new Vector3(1.75f);
        rays.Alpha = 0.16f;
    }

    /// <summary>The awning and the shop's name. They unroll from behind the bar.</summary>
    private static UiRect AddFront(UiRect screen)
    {
        // ShopScreen moves this one rect when the shop opens, and the awning and sign move with it
        // as its children.
        var front = screen.NewChild("Front").Fill();
        var awning = front.AddImage("Awning", new AwningSprite());
        awning.TileScale = 1;
        // The upper edge is at 120, 20 behind the bar, which ends at 140. The shift by half a tile
        // leaves 14.5 tiles to the left of the middle and 15.5 to the right, so that, counted from
        // either edge, no seam falls on the middle.
        awning.Rect.Around(Middle + (AwningSprite.Width / 2), 120 + (AwningSprite.Height / 2), Everywhere, AwningSprite.Height);
        var sign = Block.Add(front, "Title", Tone.Red, radius: 44, lip: 14, rim: 7);
        sign.Rect.Around(Middle, 212, 420, 132);
        var title = sign.Face.AddText("Text", "", Theme.Text(92));
        title.SmallestSize = 40;
        title.Rect.Fill(34, 0, 34);
        title.Says("Shop/Title", isUpperCase: true);
        return front;
    }

    /// <returns>The pill with the player's energy.</returns>
    private static Button AddHead(UiRect screen)
    {
        // What has scrolled below the head can't be pressed there.
        var bar = screen.AddImage("Bar", new BoxSprite(BarColor, Theme.Navy, radius: 0, rim: 8), isHitTarget: true);
        // Reaches from -20 to 140. The piece above it ends at -10, so the two overlap by 10 and
        // show no gap.
        bar.Rect.Around(Middle, 60, Everywhere, 160);
        // Windows may be higher than the canvas.
        screen.AddImage("Top", new BoxSprite(BarColor, radius: 0), isHitTarget: true).Rect.Around(Middle, -1010, Everywhere, 2000);
        new Balances(screen).Follow(ScreenType.Shop);
        var right = WindowSide.Right(screen);
        var energy = EnergyPill.Add(right, hasTime: false);
        right.Object.Add(new IdleScreenEnergyHud { Pill = energy, Screen = ScreenType.Shop });
        var close = IconButton.Add(right, "Close", Tone.Red, "close", size: 108);
        close.Rect.Around(982, 90, 108, 108);
        (close.Button.Sound, close.Button.Key) = (SoundPresetId.BackButton, Key.Escape);
        close.Button.Opens(ScreenType.Idle);
        // Build needs the button to tie its click to the energy section.
        return energy.Button;
    }
}
