using Engine.Graphics;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using IAP.Shop;
using QL.Sound;
using SpinnerEnergySystem;

namespace UI.Screens;

/// <summary>Shows the sections that the player can use, and leads to the one that was asked for.</summary>
public sealed class ShopScreen : Component, IScreenInitializable, IFrameUpdate, IPointerWheel
{
    private const float FrontHeight = 200;
    private const float UnrollSeconds = 0.35f;

    private readonly StaggeredLayoutIntro intro = new();

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    public required ScrollView List { get; init; }

    /// <summary>Unrolls when the shop opens.</summary>
    public required UiRect Front { get; init; }

    public required ShopSection[] Sections { get; init; }

    public void Initialize()
    {
        RenderScene.Of(World).SetCover(this, true);
        // Opened anew after a purchase, it stays as it is.
        if (GameEvents.CurrentScreen == ScreenType.Shop)
            return;

        intro.Stop();
        ShowSections();
        var content = List.Content!;
        content.RebuildLayout();
        List.ScrollTo(content);
        if (GameEvents.ShopSectionToShow is var type and not ShopSectionType.None
            && Sections.FirstOrDefault(section => section.Type == type) is { } wanted)
            List.ScrollTo(wanted.Rect);

        intro.PlayChildren(content);
        Front.AnchoredPosition = new Vector2(0, FrontHeight);
        Front.AnchoredYTo(0, UnrollSeconds).WithEase(Ease.OutBack, 1);
        SoundService.Play(SoundPresetId.ShopOpen);
    }

    public void FrameUpdate() => ShowSections();

    /// <summary>Above the list, where nothing else wants the wheel.</summary>
    public void PointerWheel(Vector2 lines) => List.PointerWheel(lines);

    protected override void OnDisabled()
    {
        intro.Stop();
        RenderScene.Of(World).SetCover(this, false);
    }

    /// <summary>Nobody needs energy before launches cost some, nor a title with nothing below it.</summary>
    private void ShowSections()
    {
        foreach (var section in Sections)
            section.Object.IsActiveSelf = !section.IsEmpty && (Energy.IsActive || !section.SellsOnlyEnergy);
    }
}
