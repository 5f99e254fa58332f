/*
 * Builds a popup with one button for each language value and keeps the button of the current one
 * marked. Add builds the tree switched off; Open and Close then only switch its root on and off. A
 * click hands the language's code to the shared Texts and changes no colour itself: the marks
 * follow from LanguageChanged, which is heard only while the popup is enabled.
 */
using Engine.Localization;
using Engine.UI;
using Game.UI;
using Localization;

namespace UI.Screens;

/// <summary>One button for each language of the game. Choosing one changes all texts at once.</summary>
public sealed class LanguagePopup : UiComponent, IScreenInitializable
{
    private readonly Dictionary<LocalizationLanguage, (Block Look, Button Button)> choices = [];
    private Texts texts = null!;

    /// <param name="height">As high as the popup below it, which would otherwise show.</param>
    public static LanguagePopup Add(UiRect screen, float height)
    {
        var root = screen.NewChild("Languages").Fill();
        root.Object.IsActiveSelf = false;
        var frame = PopupFrame.Add(root, "Settings/Language", height);
        var popup = root.Object.Add<LanguagePopup>();
        frame.Close!.Clicked += popup.Close;
        foreach (var language in Enum.GetValues<LocalizationLanguage>())
            popup.AddChoice(frame.Panel, language);

        return popup;
    }

    public void Open()
    {
        foreach (var (_, button) in choices.Values)
            button.ForgetFocus();

        Object.IsActiveSelf = true;
    }

    /// <summary>The settings begin without it, however they were left.</summary>
    public void Initialize() => Close();

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        texts.LanguageChanged += MarkCurrent;
        // Needed besides the event, because the language may have changed while the popup was off
        // and not listening.
        MarkCurrent();
    }

    protected override void OnDisabled() => texts.LanguageChanged -= MarkCurrent;

    private void Close() => Object.IsActiveSelf = false;

    private void AddChoice(UiRect panel, LocalizationLanguage language)
    {
        var block = Block.Add(panel, language.Name(), Tone.Blue);
        // Read before the new choice is added at the end, so it is the number of buttons already
        // placed. They fill two columns row by row: index 3 comes to x = 50 + 410 = 460 and y =
        // 164 + 216 = 380.
        var index = choices.Count;
        block.Rect.At(50 + (index % 2 * 410), 164 + (index / 2 * 216), 390, 184);
        block.Face.AddText("Name", language.NativeName(), Theme.Text(62)).SmallestSize = 30;
        var button = block.AddControl<QLButton>();
        button.Clicked += () => texts.Choose(language.Code());
        choices.Add(language, (block, button));
    }

    private void MarkCurrent()
    {
        var current = LocalizationHelpers.ToEnum(texts.Language);
        foreach (var (language, (look, button)) in choices)
        {
            button.IsMain = language == current;
            look.Tone = button.IsMain ? Tone.Green : Tone.Blue;
        }
    }
}
