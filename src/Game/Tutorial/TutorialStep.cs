using Engine.UI;
using Game.UI;
using Tutorial.Managers;
using Tutorial.UI;

namespace Tutorial;

/// <summary>Stands on something that a tutorial shows the player, and lets the tutorial go on when it is pressed.</summary>
public abstract class TutorialStep : UiComponent
{
    private TutorialHighlight? highlight;

    [Inject]
    public TutorialManager Tutorials { get; set; } = null!;

    public required TutorialType TutorialType { get; init; }

    /// <summary>The number of the message that shows it.</summary>
    public int ButtonID { get; init; }

    public required Button TargetButton { get; init; }

    /// <summary>What gets a golden ring, and is lifted above the dark layer.</summary>
    public required UiRect HighlightTarget { get; init; }

    /// <summary>Where the hand taps; otherwise in the middle of the target.</summary>
    public UiRect? Pointed { get; init; }

    /// <summary>What can be pressed as well meanwhile, and so isn't darkened either.</summary>
    public IReadOnlyList<UiRect> Others { get; init; } = [];

    /// <summary>Hides the button until its tutorial has come. Players who won't see that tutorial have the button at once.</summary>
    public bool HideOnWait { get; init; }

    /// <summary>The same, but the button stands there and is locked.</summary>
    public bool LockOnWait { get; init; }

    /// <summary>Shown while the button is locked. Otherwise a lock over the middle of the button.</summary>
    [AllowNull]
    public SceneObject LockObject { get => field ??= AddLock(); init; }

    /// <summary>Pale while the button is locked. Otherwise the icon of an <see cref="IconButton"/>.</summary>
    public Image? IconImage { get => field ?? TargetButton.Object.Get<IconButton>()?.Icon; init; }

    public bool IsHighlighted => highlight is { IsShown: true };

    /// <summary>Marks it, and lifts it above the dark layer of the tutorial.</summary>
    /// <param name="isToPress">A hand shows that.</param>
    public void Highlight(bool isToPress = true) =>
        Highlight(World.FindFirst<TutorialScreenController>()?.Object.Require<Canvas>().SortingOrder, isToPress);

    /// <summary>Marks it where it is, once the tutorial has left.</summary>
    public void HighlightWithoutForce() => Highlight(order: null, isToPress: true);

    public void RemoveHighlight()
    {
        highlight?.Hide();
        TargetButton.IsMain = false;
    }

    protected override void OnCreated() => TargetButton.Clicked += GoOn;

    protected override void OnEnabled()
    {
        GameEvents.TutorialTriggerAvailabilityChanged.Raise(this, true);
        GameEvents.TutorialCompleted += GiveAfter;
        KeepBack(Tutorials.IsAhead(TutorialType));
    }

    protected override void OnDisabled()
    {
        GameEvents.TutorialTriggerAvailabilityChanged.Raise(this, false);
        GameEvents.TutorialCompleted -= GiveAfter;
    }

    /// <summary>Unless the player has seen the tutorial.</summary>
    protected void RequestTutorial()
    {
        if (Tutorials.IsAhead(TutorialType))
            GameEvents.RequestTutorial.Raise(TutorialType);
    }

    /// <summary>The player has done what was shown.</summary>
    protected void GoOn()
    {
        if (!IsHighlighted)
            return;

        RemoveHighlight();
        GameEvents.ShowNextTutorialMessage.Raise();
    }

    /// <param name="order">Above which canvases it is lifted; null leaves it where it is.</param>
    /// <param name="isToPress">A hand shows that.</param>
    private void Highlight(int? order, bool isToPress)
    {
        KeepBack(false);
        highlight ??= TutorialHighlight.Add(HighlightTarget, Pointed ?? HighlightTarget, Others);
        highlight.Show(order, isToPress);
        TargetButton.IsMain = isToPress;
    }

    /// <summary>Also after a tutorial that was left before it could show the button.</summary>
    private void GiveAfter(TutorialType completed)
    {
        if (completed == TutorialType)
            KeepBack(false);
    }

    private void KeepBack(bool isWaiting)
    {
        if (!HideOnWait && !LockOnWait)
            return;

        var group = HighlightTarget.Object.GetOrAdd<CanvasGroup>();
        if (!isWaiting && !group.Interactable)
            HighlightTarget.Transform.Punch(1.15f, 0.1f, 0.2f);

        group.Interactable = !isWaiting;
        if (HideOnWait)
            (group.Alpha, group.BlocksPointer) = (isWaiting ? 0 : 1, !isWaiting);
        else
            Lock(isWaiting);
    }

    private void Lock(bool isLocked)
    {
        LockObject.IsActiveSelf = isLocked;
        IconImage?.Alpha = isLocked ? Parts.LockedAlpha : 1;
    }

    private SceneObject AddLock()
    {
        var (face, size) = (TargetButton.Object.Get<Block>()?.Face ?? TargetButton.Rect, TargetButton.Rect.Size);
        return face.AddLock(MathF.Min(size.X, size.Y)).Object;
    }
}

/// <summary>For a tutorial that somebody else asks for. No tutorial of the game has one yet; see SIDE BUTTONS in the gallery.</summary>
public sealed class PlainTutorialStep : TutorialStep;
