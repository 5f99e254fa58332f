using Engine.UI;
using Game.UI;
using Game.Upgrades;
using Tutorial;
using Tutorial.Scriptables;
using Tutorial.UI;

namespace Game.Debug.Gallery;

/// <summary>
/// The buttons at the sides of the idle screen, in each state. Press those that are locked. Three wait for their tutorial, which the first QUESTS
/// brings: two are locked until then, the third isn't there yet. Of the golden marks one leaves with that tutorial, the other when its button is
/// pressed.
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
        AddWaiting(Add(page, "Locked until its tutorial", Tone.Purple, "quest", words.Quests, 2, 620).Button, quests.Button, isHidden: false);
        var open = page.AddButton(words.Open, 540, 1768);
        var padlock = open.Rect.AddIcon("lock");
        padlock.Rect.Around(368, 58, 76, 76);
        AddWaiting(open, quests.Button, isHidden: false, padlock.Object);
        AddWaiting(Add(page, "Comes with its tutorial", Tone.Purple, "quest", words.Quests, 1, 1580).Button, quests.Button, isHidden: true);
        quests.Button.Clicked += static () => GameEvents.TutorialFinished.Raise(new TutorialDataSO { TutorialType = TutorialType.FirstUpgrade });
        AddMark(Add(page, "Marked for a tutorial", Tone.Purple, "quest", words.Quests, 0, 1580))
            .Add(new HighlightAutoRemover { TutorialType = TutorialType.FirstUpgrade });
        var chest = Add(page, "Marked until a press", Tone.Yellow, "chest", words.Open, 2, 1580);
        chest.Object.Add(new HighlightRemover { TargetButton = chest.Button, HighlightObject = AddMark(chest) });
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

    private static void AddWaiting(Button waiting, Button bringer, bool isHidden, SceneObject? padlock = null)
    {
        var step = waiting.Object.Add(new PlainTutorialStep
        {
            TutorialType = TutorialType.FirstUpgrade,
            LockObject = padlock,
            HideOnWait = isHidden,
            LockOnWait = !isHidden,
            TargetButton = waiting,
            HighlightTarget = waiting.Rect,
        });
        bringer.Clicked += step.HighlightWithoutForce;
    }

    private static SceneObject AddMark(IconButton marked)
    {
        var mark = marked.Rect.AddImage("Mark", new TutorialRingSprite());
        mark.Rect.Fill();
        // Below the caption.
        mark.Transform.SiblingIndex = 0;
        return mark.Object;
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
