/*
 * Shows an upgrade panel and a quest panel that share the bottom of the page, with two buttons
 * that each select one of them. The buttons only name a panel type; PanelSwitch, the MiniPanels
 * and BottomPanelController are tied to the choice by that same type. So a button, its panel and
 * the switch have to agree on it.
 */
using Engine.UI;
using Game.UI;
using Game.Upgrades;
using QL.Sound;
using UI.Screens;

namespace Game.Debug.Gallery;

/// <summary>Two panels that share the bottom of a screen, and the buttons that lead from one to the other.</summary>
internal static class PanelsPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartScreens(page.World);
        page.AddTitle("PANELS");
        var open = AddButton(page, "quest", words.Quests, PanelType.Quest);
        var leave = AddButton(page, "arrow-left", words.Launcher, PanelType.Upgrade);
        // Both buttons lie in the same place, so only one may show: the way back while the quests
        // are chosen, the way in otherwise.
        page.Object.Add(new PanelSwitch { Panel = PanelType.Quest, WhileChosen = leave, Otherwise = open });

        var card = UpgradeCard.Add(AddPanel(page, PanelType.Upgrade), "Launcher", Tone.Blue, "launcher");
        card.Rect.At(379, 1270, UpgradeCard.Width, UpgradeCard.Height);
        UpgradesPage.Show(card, words.Launcher, 7, "12.4\n24 km/h", "350");
        var quests = AddPanel(page, PanelType.Quest).AddPanel("Quests").Rect.At(40, 1270, 1000, UpgradeCard.Height);
        quests.AddText("Word", words.Quests, Theme.Row(90)).Rect.Fill();
        // Comes last, when both panels are already on the page.
        page.Object.Add<BottomPanelController>();
    }

    private static SceneObject AddButton(UiRect page, string icon, string caption, PanelType panel)
    {
        var button = IconButton.Add(page, icon, Tone.Purple, icon, size: 160, hasCaption: true);
        button.Rect.Around(540, 900, 160, 160);
        button.Caption!.Text = caption;
        button.Button.Sound = SoundPresetId.TabClick;
        button.Button.Selects(panel);
        return button.Object;
    }

    private static UiRect AddPanel(UiRect page, PanelType type)
    {
        var panel = page.NewChild(type.ToString()).Fill();
        panel.Object.Add(new MiniPanel { Panel = type });
        return panel;
    }
}
