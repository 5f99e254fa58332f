using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Sound;
using Scriptables;

namespace UI.Screens;

/// <summary>A part of a screen that starts afresh every time the screen opens.</summary>
public interface IScreenInitializable
{
    void Initialize();
}

/// <summary>Decides whether a screen's parts slide in when it opens.</summary>
public interface IScreenIntroGate
{
    bool ShouldPlayIntro();
}

/// <summary>
/// A full screen or a popup. The screen loader makes one of a type when it is first needed, and shows and hides it from then on.
/// </summary>
public class UIScreen : UiComponent
{
    private const float ShowSeconds = 0.1f;

    /// <summary>The size at which a popup appears.</summary>
    private const float SmallScale = 0.9f;

    private readonly List<IScreenInitializable> parts = [];
    private CanvasGroup? group;
    private bool isShown;
    private bool isCovered;

    /// <summary>How long it fades when it leaves. What lies below can be used at once.</summary>
    public float HideSeconds { get; init; }

    /// <summary>What stands on it follows from settings, so it is made anew when these have changed.</summary>
    public bool IsMadeOfSettings { get; init; }

    /// <summary>While a popup needs the whole window, only the world is seen behind it.</summary>
    public bool IsCovered
    {
        set
        {
            if (isCovered != value)
                group?.FadeTo(value ? 0 : 1, ShowSeconds).Unscaled();

            isCovered = value;
        }
    }

    /// <summary>Chooses what fades when the screen comes and goes: otherwise the first group on it or below it.</summary>
    public void SetCanvasGroup(CanvasGroup? chosen) => group = chosen;

    /// <param name="settings">Its row in the table of screens.</param>
    public virtual void Show(ScreenSettings settings)
    {
        Object.IsActiveSelf = true;
        if (!isShown)
            group?.Alpha = settings.StartAlpha;

        (isShown, isCovered) = (true, false);
        if (group is not null)
            Appear(group, settings);

        if (settings.SoundType is { } sound)
            SoundService.Play(sound);

        // Keys begin where most players go on, not where somebody was the last time.
        foreach (var control in Object.GetAllInChildren<Control>(includeInactive: true))
            control.ForgetFocus();

        foreach (var part in parts)
            part.Initialize();

        PlayIntroAnimations();
    }

    public virtual void Hide(bool destroy)
    {
        isShown = false;
        if (!destroy && HideSeconds > 0 && group is not null && Object.IsActive)
        {
            group.AnimateVisibility(false, HideSeconds).OnComplete(() => Object.IsActiveSelf = false);
            return;
        }

        // Also what is destroyed: its parts go one by one, and none may still listen when the next has gone.
        Object.IsActiveSelf = false;
        if (destroy)
            Object.Destroy();
    }

    /// <param name="settings">Its row in the table of screens.</param>
    protected virtual void Appear(CanvasGroup group, ScreenSettings settings) =>
        group.AnimateVisibility(true, ShowSeconds, settings.SkipRootScaleOnShow ? 1 : SmallScale);

    protected virtual void PlayIntroAnimations()
    {
        if (Object.Get<IScreenIntroGate>()?.ShouldPlayIntro() == false)
            return;

        foreach (var intro in Object.GetAllInChildren<ScreenRectIntroAnimator>(includeInactive: true))
        {
            if (!intro.ManualPlayOnly)
                intro.Play();
        }
    }

    protected override void OnDisabled() => isShown = false;

    protected override void OnCreated()
    {
        group ??= Object.GetInChildren<CanvasGroup>(includeInactive: true);
        Object.CollectInChildren(parts, includeInactive: true);
    }
}
