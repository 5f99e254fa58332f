/*
 * Checks how the debug console is unlocked: hidden areas on the settings screen, tapped in the
 * order that the game settings give, bring up a password field, and the right password adds the
 * console. The password comes from the remote values in the data folder, and the unlocking is
 * remembered there, so a second game on the same folder has the console from its start. The last
 * test asks the store behind this directly, without a game.
 */
using Engine.Input;
using Engine.Preferences;
using Engine.UI;
using Game.Core;
using Game.Debug;
using Game.UI;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class DebugConsoleActivationTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Whoever_knows_the_hidden_buttons_and_the_password_has_the_console_from_then_on()
    {
        data.Write("remote-values.json", """{ "debugConsolePass": "Open Sesame" }""");
        using (var game = new TestScreens(data))
        {
            var settings = game.Open<SettingsScreenController>(ScreenType.Settings);
            game.RunFrames(60);
            var sequence = TestGame.Service<GameSetttingsSO>().DebugButtonSequence;
            // A wrong button between the third and the fourth spoils the sequence, so no field
            // appears. The full sequence has to work right afterwards.
            Press(game, [.. sequence.Take(3), 1, sequence[3]]);
            Assert.Null(Field(game));

            Press(game, sequence);
            // A wrong password leaves the field open but must not leave its text in the way, since
            // the next entry is typed without clearing anything. Upper and lower case make no
            // difference.
            Enter(game, "sesame");
            Assert.False(HasConsole(game));

            Enter(game, "open SESAME");
            Assert.Null(Field(game));
            Assert.True(HasConsole(game));
            Assert.Equal(ScreenType.Settings, GameEvents.CurrentPopup);
        }

        // The block above has disposed of the first game before this one opens the same folder.
        using var later = new TestScreens(data);
        Assert.True(HasConsole(later));
    }

    [Fact]
    public void Without_a_password_nobody_gets_in_and_keys_find_no_hidden_button()
    {
        using var game = new TestScreens(data);
        game.Open<SettingsScreenController>(ScreenType.Settings);
        game.RunFrames(60);
        for (var i = 0; i < 30; i++)
        {
            game.Press(Key.Tab);
            // When nothing has the focus the name counts as empty, which passes.
            Assert.DoesNotContain("Hidden", game.World.Get<UserInterface>().Focus.Current?.Object.Name ?? "", StringComparison.Ordinal);
        }

        // The sequence brings up the field even when no password is set. An empty entry must not
        // count as equal to the missing password, and the field stays.
        Press(game, TestGame.Service<GameSetttingsSO>().DebugButtonSequence);
        Enter(game, "");

        Assert.False(HasConsole(game));
        Assert.NotNull(Field(game));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("whatever it was", true)]
    public void The_entry_of_earlier_versions_counts_once(string entry, bool isUnlocked)
    {
        var preferences = new PreferenceStore();
        // An entry that is not empty counts as unlocked. Lock has to outweigh it, or the old entry
        // would unlock the console again at the next question.
        preferences.SetString("EnteredPassword", entry);
        var store = new DebugConsoleUnlockStore(preferences);

        Assert.Equal(isUnlocked, store.IsUnlocked());

        store.Lock();
        Assert.False(store.IsUnlocked());
    }

    private static void Press(TestScreens game, IEnumerable<int> buttons)
    {
        foreach (var button in buttons)
            game.Tap(game.World.FindAll<TapArea>().Single(area => area.Object.Name == $"Hidden {button}"));
    }

    private static TextField? Field(TestScreens game) => game.World.FindFirst<TextField>();

    private static void Enter(TestScreens game, string password)
    {
        // The field needs some frames after the taps before it takes text.
        game.RunFrames(30);
        game.World.Get<PlayerInput>().Send(InputEvent.Text(password));
        game.RunFrames(2);
        game.Press(Key.Enter);
    }

    private static bool HasConsole(TestScreens game) => game.World.FindFirst<DebugConsole>() is not null;
}
