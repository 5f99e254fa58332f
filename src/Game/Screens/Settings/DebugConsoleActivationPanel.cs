using Engine.Preferences;
using Engine.UI;
using Game.UI;
using RemoteConfig;
using Scriptables;

namespace UI.Screens;

/// <summary>
/// Where developers get their console in a game of players: they tap four hidden buttons of the settings in the right order, and then this
/// asks for the password. The device remembers it.
/// </summary>
public sealed class DebugConsoleActivationPanel : UiComponent, IScreenInitializable
{
    private const string PasswordKey = "debugConsolePass";
    private const int HiddenButtons = 4;

    private readonly List<int> pressed = [];
    private TextField field = null!;
    private Label hint = null!;

    [Inject]
    public IRemoteConfig RemoteValues { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    private DebugConsoleUnlockStore Store => new(World.Get<PreferenceStore>());

    /// <param name="height">As high as the popup below it, which would otherwise show.</param>
    /// <param name="hiddenButtons">They share this place.</param>
    public static void Add(UiRect screen, float height, UiRect hiddenButtons)
    {
        var root = screen.NewChild("Debug").Fill();
        root.Object.IsActiveSelf = false;
        var frame = PopupFrame.Add(root, "Settings/Debug", height);
        frame.AddStage(Color.FromHex("8FD3FF"), Color.FromHex("3E7BEA"), height: 640).AddIcon("lock").Rect.Around(410, 320, 320, 320);
        var field = InputBox.Add(frame.Panel, "Password", "");
        field.IsSecret = true;
        field.Rect.At(50, 816, 800, 140);
        var unlock = Block.Add(frame.Panel, "Unlock", Tone.Green);
        unlock.Rect.Around(450, 1106, 480, 170);
        unlock.AddWord("Generic/Unlock", size: 64, smallestSize: 30);
        var panel = root.Object.Add(new DebugConsoleActivationPanel { field = field, hint = field.Placeholder!.Require<Label>() });
        unlock.AddControl<QLButton>().Clicked += panel.TryUnlock;
        field.Submitted += _ => panel.TryUnlock();
        frame.Close!.Clicked += panel.Close;
        for (var i = 0; i < HiddenButtons; i++)
        {
            var (index, width) = (i, hiddenButtons.Size.X / HiddenButtons);
            var button = TapArea.Add(hiddenButtons, $"Hidden {index}");
            button.Rect.At(index * width, 0, width, hiddenButtons.Size.Y);
            button.Tapped += () => panel.Press(index);
        }
    }

    /// <summary>The settings begin without it, however they were left.</summary>
    public void Initialize()
    {
        pressed.Clear();
        Close();
    }

    private void Press(int button)
    {
        pressed.Add(button);
        if (!Settings.DebugButtonSequence.Take(pressed.Count).SequenceEqual(pressed))
        {
            pressed.Clear();
        }
        else if (pressed.Count == Settings.DebugButtonSequence.Count)
        {
            pressed.Clear();
            Open();
        }
    }

    private void Open()
    {
        if (Store.IsUnlocked())
        {
            GameEvents.OpenDebugConsole.Raise();
            return;
        }

        Object.IsActiveSelf = true;
        Ask("Enter password...");
    }

    private void Close() => Object.IsActiveSelf = false;

    private void Ask(string question)
    {
        (field.Text, hint.Text) = ("", question);
        field.BeginTyping();
    }

    /// <summary>Without a password among the remote values nobody gets in.</summary>
    private void TryUnlock()
    {
        var password = RemoteValues.GetString(PasswordKey);
        if (password.Length == 0 || !password.Equals(field.Text, StringComparison.CurrentCultureIgnoreCase))
        {
            Ask("OMG you hacked us!");
            return;
        }

        Store.MarkUnlocked();
        GameEvents.OpenDebugConsole.Raise();
        Close();
    }
}
