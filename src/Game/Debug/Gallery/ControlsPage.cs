/*
 * Sets out the basic controls of the UI on one page, from toned buttons, switches and stars to
 * input boxes, currency pills and pad buttons. Build adds the title and then calls one method for
 * each group, which places its parts at fixed positions. The groups share the page, and two of
 * them the table of tones. Handlers are closures that change a part of their own group, so the
 * class keeps no changing state.
 */
using Engine.Input;
using Engine.UI;
using Game.UI;

namespace Game.Debug.Gallery;

/// <summary>
/// Positions are absolute, and the groups interleave: the second input box of AddField stands at
/// 1665, below the pad buttons at 1492. Moving or enlarging one part does not shift the others.
/// </summary>
internal static class ControlsPage
{
    private static readonly (string Name, Tone Tone)[] Tones =
    [
        ("Blue", Tone.Blue), ("Red", Tone.Red), ("Purple", Tone.Purple), ("Green", Tone.Green), ("Yellow", Tone.Yellow), ("Grey", Tone.Grey),
    ];

    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddTitle("CONTROLS");
        AddButtons(page);
        AddSwitches(page);
        AddField(page, words);
        AddIcons(page, words);
        AddPadButtons(page);
    }

    /// <summary>Each counts its clicks, so that one sees what a tap has met.</summary>
    private static void AddButtons(UiRect page)
    {
        for (var i = 0; i < Tones.Length; i++)
        {
            var (name, tone) = Tones[i];
            var block = Block.Add(page, name, tone);
            // Three to a row: index 4 is column 1 of row 1, so x = 210 + 330 = 540 and y = 290 +
            // 170 = 460.
            block.Rect.Around(210 + (i % 3 * 330), 290 + (i / 3 * 170), 290, 130);
            var label = block.Face.AddText("Text", name, Theme.Text(56));
            // Declared inside the loop, so each handler captures a counter of its own.
            var clicks = 0;
            block.AddControl<Button>().Clicked += () => label.Text = $"{name} {++clicks}";
        }

        var disabled = Block.Add(page, "Disabled", Tone.Red);
        disabled.Rect.Around(295, 640, 460, 130);
        disabled.Face.AddText("Text", "DISABLED", Theme.Text(56));
        disabled.AddControl<Button>().Interactable = false;
        var tinted = page.AddImage("Tinted", new BoxSprite(Color.White, radius: 36, rim: 6), isHitTarget: true);
        tinted.Rect.Around(785, 640, 460, 130);
        var word = tinted.Rect.AddText("Text", "Tinted", Theme.Row(56));
        tinted.Object.Add(new QLButton { Tints = new ControlTints(), GraphicsList = [word] });
    }

    private static void AddSwitches(UiRect page)
    {
        for (var i = 0; i < 2; i++)
            Switch.Add(page, "Switch", i == 0).Rect.Around(200 + (i * 200), 800, 140, 76);

        var bar = ProgressBar.Add(page, "Progress");
        bar.Rect.Around(770, 800, 480, 40);
        bar.Value = 0.4f;
        var stars = StarRow.Add(page, count: 5, size: 148, step: 156);
        stars.Rect.Around(540, 920, 800, 150);
        stars.Lit = 3;
        stars.Tapped += count => stars.Lit = count;
    }

    private static void AddField(UiRect page, GalleryWords words)
    {
        var field = InputBox.Add(page, "Field", "Write something");
        field.Rect.Around(540, 1050, 900, 110);
        // Repeats what is typed in the field. Tags are turned off for it, so that typed markup
        // shows up as plain characters.
        var echo = page.AddText("Echo", words.Hint, Theme.Text(46));
        echo.Rect.Around(540, 1150, 900, 70);
        (echo.HasTags, echo.SmallestSize) = (false, 30);
        field.Changed += text => echo.Text = text;
        InputBox.Add(page, "Sentences", "Write more", hasManyLines: true).Rect.Around(540, 1665, 900, 290);
    }

    private static void AddIcons(UiRect page, GalleryWords words)
    {
        string[] icons = ["gear", "pause", "film", "close", "check", "lock", "star"];
        for (var i = 0; i < icons.Length; i++)
        {
            // Seven icons share six tones: index 6 gives 6 % 6 = 0 and takes the first tone again.
            var button = IconButton.Add(page, icons[i], Tones[i % 6].Tone, icons[i], size: 120);
            button.Rect.Around(120 + (i * 140), 1290, 120, 120);
            button.Badge = i == 2 ? "9" : "";
        }

        CurrencyPill.Add(page, "coin", "1,234,567", hasMore: true).Rect.At(80, 1400, 330, CurrencyPill.Height);
        CurrencyPill.Add(page, "diamond", "85").Rect.At(470, 1400, 220, CurrencyPill.Height);
        CurrencyPill.Add(page, "energy", "24/30").Rect.At(750, 1400, 260, CurrencyPill.Height);
    }

    /// <summary>A row for each kind of controller.</summary>
    private static void AddPadButtons(UiRect page)
    {
        Key[] buttons = [Key.PadSouth, Key.PadEast, Key.PadWest, Key.PadNorth, Key.PadBack];
        for (var i = 0; i < 3 * buttons.Length; i++)
        {
            var (row, column) = (i / buttons.Length, i % buttons.Length);
            // Counts up from Letters, so the enum must have the two other kinds right after it.
            var sprite = new PadButtonSprite(buttons[column], ControllerKind.Letters + row);
            // All fifteen stand on one line, 68 apart: row 1, column 2 is place 7, at x = 60 + 7 *
            // 68 = 536.
            page.AddImage("Pad button", sprite).Rect.Around(60 + (((row * buttons.Length) + column) * 68), 1492, 44, 44);
        }
    }
}
