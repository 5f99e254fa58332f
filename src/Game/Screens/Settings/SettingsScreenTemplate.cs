/*
 * Lays out the settings popup and adds the components that make it work. Fill places the rows
 * under three parents: sound and music directly in the rows, vibration in a place of its own, and
 * the rest below it, so that VibrationRow can take out one row and move up what follows. The
 * helpers only build looks and return the controls; these go to SettingsScreenController, which is
 * added last because it requires them all. The language popup and the debug panel hang on the
 * canvas and get the same height as this popup.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

/// <summary>Sound, music, vibration, graphics, the unit of speeds and the language.</summary>
[UIAsset("UIAssets-UI-Assets", "SettingsScreen")]
public sealed class SettingsScreenTemplate : PopupTemplate
{
    private const float RowHeight = 130;
    /// <summary>
    /// From the top of one row to the top of the next, which leaves a gap of 154 - 130 = 24.
    /// VibrationRow closes up by the same step, so the rows below land exactly on the free place.
    /// </summary>
    private const float RowStep = 154;
    private const float FirstRow = 150;

    protected override ScreenType Type => ScreenType.Settings;

    protected override string Title => "Settings/Title";

    /// <summary>With all rows.</summary>
    protected override float Height => 1300;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var rows = frame.Panel.NewChild("Rows").Fill();
        // Places of their own, since what comes in with the screen is switched on and moved by that.
        var (vibrationPlace, below) = (rows.NewChild("Vibration").Fill(), rows.NewChild("Below").Fill());
        var sound = AddSwitch(rows, 0, "sound", "Settings/Sound");
        var music = AddSwitch(rows, 1, "music", "Settings/Music");
        var vibration = AddSwitch(vibrationPlace, 2, "vibration", "Settings/Vibration");
        AddStars(AddRow(below, 3, "picture", "Settings/Graphics"));
        var unit = AddChoice(below, 4, "gauge", "Settings/Speed");
        // Must sit on the label's own object, since it looks for the label there.
        unit.Name.Object.Add<SpeedUnitIndicator>();
        // Whoever has paused a run wants to go on, and not to press a switch by mistake.
        frame.Close!.IsMain = true;
        var language = AddChoice(below, 5, "globe", "Settings/Language");
        // Where a seventh row would begin: 150 + 6 * 154 = 1074. The bug report, the version and
        // the hidden buttons are placed from here, and the lowest of them ends at 1074 + 126 + 100
        // = 1300, the full Height.
        const float end = FirstRow + (6 * RowStep);
        AddBugReport(below, end + 70);
        var version = below.AddText("Version", "", Theme.Row(30));
        version.Rect.Around(450, end + 178, 700, 50);
        // Joins the children of all three parents into one sequence sorted by height, so that the
        // vibration row keeps its turn between music and graphics. The two places are children of
        // the rows themselves and have to be filtered out.
        rows.Object.BringsIn(rows.Transform.Children.Concat(vibrationPlace.Transform.Children).Concat(below.Transform.Children)
            .Select(static row => row.Object.Require<UiRect>())
            .Where(row => row != vibrationPlace && row != below)
            .OrderByDescending(static row => row.AnchoredPosition.Y)
            .Select(static row => (row, SlideDirection.FromBottom)));
        var screen = root.Require<Canvas>().Rect;
        // The hidden buttons lie over the version text, from 1200 to 1300, and begin just under
        // the bug report button, which ends at 1196. As children of the lower part they move with
        // it when the vibration row goes.
        DebugConsoleActivationPanel.Add(screen, Height, hiddenButtons: below.NewChild("Hidden buttons").At(50, end + 126, 800, 100));
        root.Add(new VibrationRow { Place = vibrationPlace, Below = below, Panel = frame.Panel, RowStep = RowStep });
        root.Add(new SettingsScreenController
        {
            Sound = sound,
            Music = music,
            Vibration = vibration,
            SpeedUnitButton = unit.Button,
            LanguageButton = language.Button,
            LanguageName = language.Name,
            Languages = LanguagePopup.Add(screen, Height),
            Version = version,
        });
    }

    private static void AddBugReport(UiRect panel, float y)
    {
        var (button, name) = AddButton(panel, "BugReport");
        button.Rect.Around(450, y, 520, 104);
        button.Opens(ScreenType.BugReport);
        name.Says("BugReport/Title");
    }

    /// <summary>
    /// On is only the state it is built with; the controller sets the stored one when it is
    /// enabled.
    /// </summary>
    private static Toggle AddSwitch(UiRect panel, int row, string icon, string term)
    {
        var made = Switch.Add(AddRow(panel, row, icon, term), "Switch", isOn: true);
        made.Rect.Hang(new Vector2(1, 0.5f), -104, 0, 148, 76);
        return made.Toggle;
    }

    /// <summary>
    /// The label comes back empty. SpeedUnitIndicator fills the one for speeds, the controller the
    /// one for the language.
    /// </summary>
    private static (Button Button, Label Name) AddChoice(UiRect panel, int row, string icon, string term)
    {
        var choice = AddButton(AddRow(panel, row, icon, term), "Choice");
        choice.Button.Rect.Hang(new Vector2(1, 0.5f), -180, 0, 320, 100);
        return choice;
    }

    private static (Button Button, Label Name) AddButton(UiRect parent, string buttonName)
    {
        var block = Block.Add(parent, buttonName, Tone.Blue, radius: 30, lip: 9, rim: 5);
        var name = block.Face.AddText("Name", "", Theme.Text(44));
        name.SmallestSize = 30;
        name.Rect.Fill(16, 0, 16);
        return (block.AddControl<QLButton>(), name);
    }

    private static void AddStars(UiRect row)
    {
        var stars = StarRow.Add(row, count: 3, size: 100, step: 104);
        stars.Rect.Hang(new Vector2(1, 0.5f), -180, 0, 320, 100);
        // Pairs stars and names in order, from the cheapest tier up. Zip ends with the shorter
        // side, so a fourth star would need a fourth name here to get its own.
        foreach (var (star, tier) in stars.Buttons.Zip(["Low", "Mid", "High"]))
            star.AnalyticsName = $"settingsGraphics{tier}Button";

        row.Object.Add(new SettingsGraphicsQualityBinder { Stars = stars });
    }

    private static UiRect AddRow(UiRect panel, int row, string icon, string term)
    {
        var plate = panel.AddImage(term, new BoxSprite(Theme.RowPlate, radius: 34)).Rect;
        // Row 3 runs from 150 + 3 * 154 = 612 to 742. Rows in the lower part keep their number in
        // the whole list, because each parent fills the panel and shares its coordinates.
        plate.At(50, FirstRow + (row * RowStep), 800, RowHeight);
        var sign = plate.AddIcon(icon, shadow: 0);
        sign.Color = Theme.RowText;
        sign.Rect.Hang(new Vector2(0, 0.5f), 74, 0, 84, 84);
        var word = plate.AddText("Word", "", Theme.Row(52));
        (word.Alignment, word.SmallestSize) = (new Vector2(0, 0.5f), 30);
        // Keeps the word clear of the icon, which ends at 74 + 42 = 116 on the left, and of the
        // widest control, which reaches 180 + 160 = 340 in from the right.
        word.Rect.Fill(left: 142, right: 350);
        word.Says(term);
        return plate;
    }
}
