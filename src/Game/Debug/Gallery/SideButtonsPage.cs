using Engine.UI;
using Game.UI;
using Game.Upgrades;
using Tutorial;
using Tutorial.UI;

namespace Game.Debug.Gallery;

/// <summary>
/// The buttons at the sides of the idle screen, in each state. Press those that are locked. Two wait for their tutorial, which QUESTS brings: one is
/// locked until then, the other, below all, isn't there yet.
/// </summary>
internal static class SideButtonsPage
{
    private const float Size = 144;

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartServices(page.World);
        page.AddTitle("SIDE BUTTONS");
        var quests = Add(page, "Quests", Tone.Purple, "quest", words.Quests, 0, 340);
        Add(page, "Quests done", Tone.Purple, "quest", words.Quests, 1, 340).Badge = "!";
        Add(page, "Chest ready", Tone.Yellow, "chest", words.Open, 2, 340).Badge = "!";
        Add(page, "Chest waits", Tone.Yellow, "chest", words.Open, 0, 620).TimeToWait = "12:34";
        Add(page, "Chest waits long", Tone.Yellow, "chest", words.Open, 1, 620).TimeToWait = "01:05:09";
        AddWaiting(Add(page, "Locked until its tutorial", Tone.Purple, "quest", words.Quests, 2, 620), quests.Button, isHidden: false);
        AddWaiting(Add(page, "Comes with its tutorial", Tone.Purple, "quest", words.Quests, 1, 1580), quests.Button, isHidden: true);
        AddBoosters(page, words.Boost, 940);
        AddLocked(page, "rocket", TutorialType.RaceButton, 0);
        AddLocked(page, "energy", TutorialType.EnergySystem, 1);
        AddLocked(page, "chest", TutorialType.SevenDayChallenge, 2);
    }

    private static IconButton Add(UiRect page, string name, Tone tone, string icon, string caption, int column, float y)
    {
        var button = IconButton.Add(page, name, tone, icon, Size, hasCaption: true);
        Place(button.Rect, column, y);
        button.Caption!.Text = caption;
        return button;
    }

    private static void AddWaiting(IconButton waiting, Button bringer, bool isHidden)
    {
        var step = waiting.Object.Add(new PlainTutorialStep
        {
            TutorialType = TutorialType.FirstUpgrade,
            HideOnWait = isHidden,
            LockOnWait = !isHidden,
            TargetButton = waiting.Button,
            HighlightTarget = waiting.Rect,
        });
        bringer.Clicked += () => step.HighlightWithoutForce();
    }

    private static void AddBoosters(UiRect page, string caption, float y)
    {
        for (var i = 0; i < 3; i++)
        {
            var booster = BoosterCard.Add(page, $"Booster {i}");
            booster.Rect.Around(116 + (i * 424), y, 160, 204);
            booster.Caption.Text = caption;
            booster.Level = i == 0 ? "" : $"LV {i * 3}";
            booster.Price = Price.InDiamonds(i + 1, canPay: i < 2);
            booster.IsCalling = i == 0;
        }
    }

    private static void AddLocked(UiRect page, string icon, TutorialType tutorial, int column)
    {
        var button = LockedButton.Add(page, $"Locked {icon}", icon, tutorial, Size);
        Place(button.Rect, column, 1320);
    }

    private static void Place(UiRect button, int column, float y) => button.Around(116 + (column * 424), y, Size, Size);
}
