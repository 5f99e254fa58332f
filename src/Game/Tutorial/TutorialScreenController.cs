using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Kestrun.Whirlix;
using QL.Sound;
using Tutorial.Managers;
using Tutorial.Scriptables;

namespace Tutorial.UI;

/// <summary>
/// Plays the messages of a tutorial, one after another. Nobody has to follow. A tap beside it or Escape leaves it and does nothing else, so
/// none costs what the player didn't mean; but a pull down, wherever it begins, pulls the launcher.
/// </summary>
/// <remarks>It comes before the launcher, which then hears of a press that wasn't for the tutorial.</remarks>
[ExecutionOrder(-2)]
public sealed class TutorialScreenController : UiComponent, IFrameUpdate, IPointerClick, IPointerDrag
{
    private const float ShadeAlpha = 0.74f;
    private const float ShadeSeconds = 0.5f;
    private const double AutoProceedSeconds = 4;

    /// <summary>A press that comes sooner was under way before there was a tutorial to be seen.</summary>
    private const double ReactionSeconds = 0.35;

    /// <summary>Downwards, in canvas units. No tap wanders this far.</summary>
    private const float PullLength = 60;

    /// <summary>Space or a stick that is held this long pulls the launcher, and so does Enter unless it presses a button.</summary>
    private const float PullSeconds = 0.3f;

    /// <summary>A stick that is pushed less may only lead the focus.</summary>
    private const float FirstReach = 0.5f;

    private PlayerInput input = null!;
    private CanvasGroup group = null!;
    private CancellationTokenSource? playing;
    private TutorialStep? shown;
    private bool isAnswered;
    private float pullSeconds;

    [Inject]
    public TutorialManager Tutorials { get; set; } = null!;

    public required Image Shade { get; init; }

    public required TutorialSpeech Speech { get; init; }

    /// <summary>What the player has to press to go on; null while there is nothing yet.</summary>
    public Button? WayOn => !group.BlocksPointer ? null
        : Speech.Next.IsUsable ? Speech.Next
        : shown is { IsHighlighted: true } ? shown.TargetButton
        : null;

    public void FrameUpdate()
    {
        if (!group.BlocksPointer && (input.Pointer.IsPressed || input.HasKeyPress) && Tutorials.Current is not null)
            Tutorials.PutOff();
        else if (input.IsPressed(Key.Escape))
            Leave();
        else if (IsPulling())
            LeaveToLauncher();
    }

    public void PointerClick(in PointerEvent pointer) => Leave();

    public void PointerDrag(in PointerEvent pointer)
    {
        if (Tutorials.Current is not null && pointer.PressPosition.Y - pointer.Position.Y > PullLength * Ui.Space.PixelsPerUnit)
            LeaveToLauncher();
    }

    protected override void OnCreated()
    {
        (input, group) = (World.Get<PlayerInput>(), Object.Require<CanvasGroup>());
        Speech.Next.Clicked += GoOn;
    }

    protected override void OnEnabled()
    {
        GameEvents.TutorialShown += Begin;
        GameEvents.ShowNextTutorialMessage += GoOn;
        GameEvents.ScreenChanged += StopWhenClosed;
    }

    protected override void OnDisabled()
    {
        GameEvents.TutorialShown -= Begin;
        GameEvents.ShowNextTutorialMessage -= GoOn;
        GameEvents.ScreenChanged -= StopWhenClosed;
        Stop();
    }

    private static void Leave() => GameEvents.CloseScreen.Raise(ScreenType.TutorialScreen);

    private void Begin(TutorialDataSO tutorial)
    {
        Stop();
        playing = new CancellationTokenSource();
        Play(tutorial, playing.Token).Forget("A tutorial");
    }

    private async Task Play(TutorialDataSO tutorial, CancellationToken cancellation)
    {
        Speech.SlideIn(tutorial.AnaYPos);
        Shade.Alpha = 0;
        Shade.FadeTo(ShadeAlpha, ShadeSeconds).Unscaled();
        LetPressesPass(cancellation).Forget("The first moment of a tutorial");
        for (var i = 0; i < tutorial.TutorialMessages.Count; i++)
        {
            isAnswered = false;
            var action = tutorial.ActionOf(i);
            GameEvents.TutorialMessageReached.Raise(tutorial, i);
            shown = GameEvents.GetActiveTutorialTrigger?.Invoke();
            if (shown is not null && action == TutorialActionType.HighlightWithoutForce)
            {
                // Its mark stays.
                shown = null;
                break;
            }

            SoundService.Play(i == 0 ? SoundPresetId.GuideAppear : SoundPresetId.Tutorial);
            await Tell(tutorial.TutorialMessages[i], action, cancellation);
            shown?.RemoveHighlight();
        }

        Leave();
    }

    private async Task Tell(string message, TutorialActionType action, CancellationToken cancellation)
    {
        if (shown is not null && action == TutorialActionType.Highlight)
            Speech.BeSilent();
        else
            await Speech.Say(message, cancellation);

        var end = action == TutorialActionType.AutoProceed ? World.Clock.UnscaledTime + AutoProceedSeconds : double.PositiveInfinity;
        // Also where the button that was to be shown isn't there.
        if (action == TutorialActionType.Explain || (shown is null && action != TutorialActionType.AutoProceed))
            Speech.OfferNext();

        await World.Tasks.Until(() => isAnswered || World.Clock.UnscaledTime >= end, cancellation);
        if (shown is not null)
            SoundService.Play(SoundPresetId.GuideDone);
    }

    private async Task LetPressesPass(CancellationToken cancellation)
    {
        group.BlocksPointer = false;
        await World.Tasks.Delay(ReactionSeconds, ClockKind.Unscaled, cancellation);
        group.BlocksPointer = true;
    }

    private void GoOn() => isAnswered = true;

    private bool IsPulling()
    {
        var isHeld = PullGesture.ReachOf(input.Stick) > FirstReach
            || input.IsHeld(Key.Space) || (input.IsHeld(Key.Enter) && Ui.Focus.Current is not { State: ControlState.Pressed });
        pullSeconds = isHeld ? pullSeconds + World.Clock.UnscaledDelta : 0;
        return pullSeconds >= PullSeconds && Tutorials.Current is not null;
    }

    private void LeaveToLauncher()
    {
        Leave();
        World.FindFirst<WhirlixLauncherController>()?.TakeOverPress();
    }

    /// <summary>A closed screen still fades for a moment.</summary>
    private void StopWhenClosed(ScreenType changed)
    {
        if (GameEvents.IsScreenOpen?.Invoke(ScreenType.TutorialScreen) != true)
            Stop();
    }

    private void Stop()
    {
        playing?.Cancel();
        playing = null;
        shown?.RemoveHighlight();
        shown = null;
    }
}
