using BrenvicV3;
using Engine.UI;

namespace UI.Screens;

/// <summary>
/// Takes what players write to the maker, and tells what became of it. They may go on playing meanwhile: then the answer waits for them here.
/// </summary>
public sealed class BugReportScreen : Component, IScreenInitializable
{
    /// <summary>What players write, with the buttons below.</summary>
    public required CanvasGroup Form { get; init; }

    public required BugReportEntry Subject { get; init; }

    public required BugReportEntry Comment { get; init; }

    public required Button Send { get; init; }

    /// <summary>Throws away what is written. It stays when the popup is closed in another way, which may be a mistake.</summary>
    public required Button Cancel { get; init; }

    /// <summary>Turns while the report is on its way.</summary>
    public required SceneObject Waiting { get; init; }

    public required BugReportNote Note { get; init; }

    public void Initialize()
    {
        if (Form is { Interactable: true, Object.IsActiveSelf: true })
            Subject.Field.BeginTyping();
    }

    protected override void OnCreated()
    {
        Send.Clicked += TrySend;
        Cancel.Clicked += Clear;
        Subject.Field.Submitted += _ => Comment.Field.BeginTyping();
        ShowForm();
    }

    protected override void OnDisabled()
    {
        if (!Waiting.IsActiveSelf)
            ShowForm();
    }

    private void ShowForm()
    {
        (Form.Object.IsActiveSelf, Note.Object.IsActiveSelf) = (true, false);
        ShowWaiting(false);
    }

    private void ShowWaiting(bool isWaiting)
    {
        Waiting.IsActiveSelf = isWaiting;
        (Form.Interactable, Form.Alpha) = (!isWaiting, isWaiting ? 0.4f : 1);
    }

    private void Clear()
    {
        Subject.Clear();
        Comment.Clear();
    }

    private void TrySend()
    {
        // Both are asked, so that both are marked.
        if (Subject.IsFilled() & Comment.IsFilled())
            SendNow().Forget("Sending a bug report");
        else
            (Subject.Text.Length > 0 ? Comment : Subject).Field.BeginTyping();
    }

    private async Task SendNow()
    {
        ShowWaiting(true);
        var result = await BrenvicAPI.SendBugReport(Subject.Text, Comment.Text);
        if (!this.Exists())
            return;

        ShowWaiting(false);
        Form.Object.IsActiveSelf = false;
        Note.Show(result);
        if (result.IsSent || result.File is not null)
            Clear();
    }
}
