/*
 * Drives the bug report screen with keys and taps, in a game whose data lies in a temporary
 * folder. One test has no server, so the report ends up as a file in that folder; one leaves the
 * form in different ways to see what is kept; one sends to a loopback server whose answer is held
 * back by a task until the test completes it. Typed text goes to whichever field has the focus, so
 * the order of keys and taps matters throughout.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class BugReportTests : IDisposable
{
    private const string Place = "/general/error-log";

    private readonly TestFolder folder = new();
    private readonly TaskCompletionSource pause = new();
    private readonly LoopbackServer server;

    /// <summary>
    /// A field initializer cannot read another instance field, so the server gets its pause task
    /// here.
    /// </summary>
    public BugReportTests() => server = new LoopbackServer { Pause = pause.Task };

    public void Dispose()
    {
        server.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void With_keys_alone_one_writes_a_report_that_is_kept_without_a_server()
    {
        using var game = new TestScreens(folder);
        var screen = game.Open<BugReportScreen>(ScreenType.BugReport);

        // Nothing is tapped first: the subject has the focus when the screen opens. Enter leads
        // from it to the comment, but inside the comment it breaks the line, so two Tabs are
        // needed to reach the button that sends.
        Write(game, "In the air");
        game.Press(Key.Enter);
        Write(game, "The whirlix");
        game.Press(Key.Enter);
        Write(game, "stands still.");
        game.Press(Key.Tab);
        game.Press(Key.Tab);
        game.Press(Key.Enter);
        game.RunUntil(() => screen.Note.Object.IsActive);

        var file = Assert.Single(Directory.GetFiles(folder, "bug report*"));
        // In a raw string \n is a backslash and an n, which is how JSON writes the line break that
        // Enter made.
        Assert.Contains("""errorMessage":"The whirlix\nstands still.",""", File.ReadAllText(file));
        Assert.Contains($"Log: Whirlix {game.World.Get<Application>().Version} on ", File.ReadAllText(file));
        // The note may break the long path with zero-width spaces and new lines, so these are
        // taken out before it is compared with the file name.
        Assert.Contains(screen.Note.Object.GetAllInChildren<Label>(), label => label.Text.Replace("\u200B", "").Replace("\n", "") == file);

        game.Press(Key.Escape);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
    }

    [Fact]
    public void Nothing_is_sent_while_a_field_is_empty_and_only_cancel_throws_away_what_is_written()
    {
        using var game = new TestScreens(folder);
        var screen = game.Open<BugReportScreen>(ScreenType.BugReport);
        Write(game, "In the air");
        // With only the subject written, the tap marks the empty comment and moves the focus there
        // instead of sending.
        game.Tap(screen.Send);
        Assert.Equal((false, true), (IsMarked(screen.Subject), IsMarked(screen.Comment)));
        Assert.True(screen.Comment.Field.HasFocus);

        // A tap near the corner of the canvas, beside the form, closes the popup just as leaving
        // would. The subject survives this and the mark does not; Cancel further down empties the
        // subject too.
        game.Tap(game.World.Get<UserInterface>().Space.ToPixels(new Vector2(20)));
        game.RunFrames(30);
        Assert.Equal((ScreenType.None, false), (GameEvents.CurrentPopup, screen.Object.IsActive));

        game.Open<BugReportScreen>(ScreenType.BugReport);
        game.RunFrames(30);
        Assert.Equal(("In the air", false), (screen.Subject.Text, IsMarked(screen.Comment)));

        game.Tap(screen.Cancel);
        Assert.Equal((ScreenType.None, ""), (GameEvents.CurrentPopup, screen.Subject.Text));
        Assert.Empty(Directory.GetFiles(folder, "bug report*"));
    }

    [Fact]
    public void While_a_slow_server_thinks_one_may_leave_and_the_answer_waits()
    {
        server.Answers[Place] = "thanks";
        folder.Write("services.json", $$"""{"generalServer": "{{server.Address}}"}""");
        using var game = new TestScreens(folder);
        var screen = game.Open<BugReportScreen>(ScreenType.BugReport);
        Write(game, "In the air");
        game.Press(Key.Enter);
        Write(game, "It hangs.");
        game.Tap(screen.Send);
        // The second tap comes while the first request still waits, and must not send the report
        // twice. The single request at the end proves it.
        game.Tap(screen.Send);
        Assert.True(screen.Waiting.IsActive);

        game.Press(Key.Escape);
        game.RunFrames(30);
        Assert.False(screen.Object.IsActive);
        pause.SetResult();
        // The screen is closed while the answer arrives, so the note can only be switched on by
        // its own flag. IsActive, which is checked after the screen opens again, depends on the
        // parents too.
        game.RunUntil(() => screen.Note.Object.IsActiveSelf);
        game.Open<BugReportScreen>(ScreenType.BugReport);
        Assert.True(screen.Note.Object.IsActive);
        Assert.Single(server.Requests, static request => request.StartsWith(Place, StringComparison.Ordinal));

        // Leaving after the answer has been seen brings back an empty form the next time, not the
        // old note.
        game.Press(Key.Escape);
        game.RunFrames(30);
        game.Open<BugReportScreen>(ScreenType.BugReport);
        Assert.Equal((true, ""), (screen.Form.Object.IsActive, screen.Comment.Text));
    }

    private static bool IsMarked(BugReportEntry entry) => entry.Object.GetAllInChildren<Label>().Exists(static label => label.Object.Name == "Mark");

    private static void Write(TestScreens game, string text)
    {
        game.World.Get<PlayerInput>().Send(InputEvent.Text(text));
        game.RunFrames(1);
    }
}
