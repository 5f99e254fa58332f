using Engine.UI;
using Game.UI;
using Tutorial.UI;

namespace Game.Debug.Gallery;

/// <summary>The buttons at the sides of the idle screen, in each state.</summary>
internal static class SideButtonsPage
{
    private const float Size = 144;

    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddText("Title", "SIDE BUTTONS", Theme.Display(104)).Rect.Around(540, 110, 900, 130);
        Add(page, "Quests", Tone.Purple, "quest", words.Quests, 116, 360);
        Add(page, "Quests done", Tone.Purple, "quest", words.Quests, 540, 360).Badge = "!";
        Add(page, "Chest", Tone.Yellow, "chest", words.Open, 964, 360).Badge = "!";
        page.Object.Add<LockedButtonInfoPool>();
        AddLocked(page, "rocket", 116, 700);
        AddLocked(page, "energy", 540, 700);
        AddLocked(page, "chest", 964, 700);
    }

    private static IconButton Add(UiRect page, string name, Tone tone, string icon, string caption, float x, float y)
    {
        var button = IconButton.Add(page, name, tone, icon, Size, hasCaption: true);
        button.Rect.Around(x, y, Size, Size);
        button.Caption!.Text = caption;
        return button;
    }

    private static void AddLocked(UiRect page, string icon, float x, float y)
    {
        var button = LockedButton.Add(page, $"Locked {icon}", icon, Size);
        button.Level = 3;
        button.Rect.Around(x, y, Size, Size);
    }
}
