/*
 * Builds the popup of the quest list: the group panel on top, the scrolling rows below it, and the
 * balances over the screen. Fill creates these parts and hands them to a
 * SpinnerQuestScreenController through its properties. The rows are made inside the view first and
 * then set as its content, which is what scrolls.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using Game.UI;
using UI.Animation.Currency;
using UI.Screens;

namespace QuestSystem;

/// <summary>The quests of the day, and what the player gets for all of them. Rewards fly to the balances above it.</summary>
[UIAsset("UIAssets-UI-Assets", "QuestListScreen")]
public sealed class QuestListScreenTemplate : PopupTemplate
{
    private const float Margin = 44;
    /// <summary>
    /// The group panel reaches from 100 to 326, which leaves a gap of 22 above the list.
    /// </summary>
    private const float ListTop = 348;
    private const float Foot = 34;

    /// <summary>Rows swell a little beyond their places.</summary>
    private const float Swell = 16;

    protected override ScreenType Type => ScreenType.QuestList;

    protected override string Title => "Idle/Quests";

    protected override float Height => 1600;

    protected override bool IsMadeOfSettings => true;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        // Pivot and size must be set before the FittingPanel is made below, since it takes the
        // present height as its limit. With 348 + 34 as frame, 1600 leaves at most 1218 for the
        // rows; more than that has to scroll.
        frame.Panel.Pivot = new Vector2(0.5f, 1);
        frame.Panel.Around(CanvasSpace.Width / 2, 1010, SpinnerQuestListItemView.Width + (2 * Margin), Height);
        frame.Banner.Tone = Tone.Purple;
        var view = AddView(frame.Panel);
        var rows = QuestRows.Add(view, Swell);
        view.Content = rows.Rect;
        ScrollFade.Add(view, Color.FromHex("FAFCFF"), Color.FromHex("E7EFFF"));
        root.Add(new SpinnerQuestScreenController
        {
            Panel = new FittingPanel(frame.Panel, ListTop + Foot),
            List = view,
            Rows = rows,
            Balances = AddBalances(root.Require<UiRect>()),
            Group = QuestGroupPanel.Add(frame.Panel, Margin, 100),
            Fly = root.Add(new CurrencyFlyActionHandler { ScreenType = Type }),
        });
    }

    private static ScrollView AddView(UiRect panel)
    {
        var view = panel.NewChild<ScrollView>("List");
        // The mask would cut off a row that swells, so the view begins 44 - 16 = 28 from the
        // panel's edge. QuestRows gets the same 16 as its margin, which puts the rows back at 44,
        // in line with the group panel.
        view.Rect.Fill(Margin - Swell, ListTop, Margin - Swell, Foot);
        view.RevealedAround = new Padding(Left: 0, Right: 0, Top: 60, Bottom: 60);
        view.TakesHastyTaps = true;
        view.Object.Add<RectMask>();
        // Takes the pulls between the rows.
        view.Object.Add<Image>().Color = Color.Clear;
        return view;
    }

    /// <summary>They cover those of the idle screen, whose numbers would shine through.</summary>
    private CanvasGroup AddBalances(UiRect screen)
    {
        var group = screen.NewChild<CanvasGroup>("Balances");
        var balances = new Balances(group.Rect.Fill()).Follow(Type);
        foreach (var pill in new[] { balances.Coins, balances.Diamonds })
            pill.Object.Require<Image>().Sprite = new PillSprite(alpha: 1);

        return group;
    }
}
