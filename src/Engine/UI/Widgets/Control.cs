using Engine.Input;

namespace Engine.UI;

public enum ControlState
{
    Normal,
    Highlighted,
    Pressed,
    Disabled,
}

/// <summary>Colours that a control's picture is multiplied by in each state.</summary>
public record ControlTints
{
    public Color Normal { get; init; } = Color.White;

    public Color Highlighted { get; init; } = Color.White;

    public Color Pressed { get; init; } = new(0.78f, 0.78f, 0.78f);

    public Color Disabled { get; init; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>In real time, whatever the game's clock does.</summary>
    public float FadeSeconds { get; init; } = 0.1f;

    public Color Of(ControlState state) => state switch
    {
        ControlState.Highlighted => Highlighted,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}

/// <summary>Something to press: it knows its state and shows it. Buttons, toggles, sliders and text fields behave the same in this.</summary>
public abstract class Control : UiComponent, IPointerDown, IPointerUp, IPointerHover
{
    private UiRect? focusArea;
    private bool interactable = true;
    private bool isPressed;
    private bool isHovered;

    /// <summary>The state and whether it shall show at once. Raised whenever the state may have changed.</summary>
    public event Action<ControlState, bool>? StateChanged;

    /// <summary>The control's own switch; see <see cref="IsUsable"/>.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (Replace(ref interactable, value))
                RefreshState();
        }
    }

    /// <summary>Whether it reacts now: switched on, running, and no group above forbids it.</summary>
    public bool IsUsable => interactable && IsRunning && CanvasGroup.AllowsInteraction(Object);

    /// <summary>Presses it whenever a pointer could, wherever the focus is.</summary>
    public Key Key { get; set; }

    /// <summary>The graphic that shows the state; the one on the same object unless set.</summary>
    public Graphic? Target { get; set; }

    /// <summary>Null leaves the target's colour alone.</summary>
    public ControlTints? Tints { get; set; }

    public ControlState State { get; private set; }

    /// <summary>Players tap it anywhere, not as a button. It has the focus of keys while nothing else can have it, and no ring shows that.</summary>
    public bool IsWholeScreen { get; init; }

    /// <summary>
    /// What the ring lies around and lists scroll to while it has the focus of keys:
    /// itself, unless it stands for something larger, such as a row.
    /// </summary>
    public UiRect FocusArea
    {
        get => focusArea ?? Rect;
        set => focusArea = value;
    }

    /// <summary>Has the focus first, however small it is: what most players press, and nobody by mistake.</summary>
    public bool IsMain { get; set; }

    /// <summary>
    /// What it takes is gone. So Space, which the game is played with, doesn't press it, and it gets the focus last by itself.
    /// </summary>
    public bool IsCostly { get; set; }

    /// <summary>What it takes is rare. So no key pays it before the focus has been there for a moment, even if the player has led it there.</summary>
    public bool IsPrecious { get; set; }

    /// <summary>Counts on with each control that the player leads the focus to or presses by key; 0 when that wasn't here.</summary>
    internal int FocusedAt { get; set; }

    /// <summary>When it came up.</summary>
    internal double EnabledAt { get; private set; } = double.NegativeInfinity;

    /// <summary>For one that now stands for something else: that the player chose it before means nothing any more.</summary>
    public void ForgetFocus() => FocusedAt = 0;

    /// <summary>Shows the state anew after something outside has changed it.</summary>
    public void RefreshState(bool instant = false)
    {
        if (!IsRunning)
            return;

        var state = !IsUsable ? ControlState.Disabled
            : isPressed ? ControlState.Pressed
            : isHovered ? ControlState.Highlighted
            : ControlState.Normal;
        if (state == State && !instant)
            return;

        State = state;
        ShowState(state, instant);
        StateChanged?.Invoke(state, instant);
    }

    /// <summary>Called instead of a press that came too early to be meant. Override it to show that it was heard.</summary>
    public virtual void Refuse()
    {
    }

    public virtual void PointerDown(in PointerEvent pointer)
    {
        isPressed = true;
        RefreshState();
    }

    public virtual void PointerUp(in PointerEvent pointer)
    {
        isPressed = false;
        RefreshState();
    }

    public void PointerEnter()
    {
        isHovered = true;
        RefreshState();
    }

    public void PointerExit()
    {
        isHovered = false;
        RefreshState();
    }

    protected override void OnCreated() => Target ??= Object.Get<Graphic>();

    protected override void OnEnabled()
    {
        EnabledAt = World.Clock.UnscaledTime;
        RefreshState(instant: true);
    }

    protected override void OnDisabled() => (isPressed, isHovered) = (false, false);

    /// <summary>Fades the target to the state's tint; override it to show the state in another way.</summary>
    protected virtual void ShowState(ControlState state, bool instant)
    {
        if (Tints is not null && Target.Exists())
            Target.FadeTint(Tints.Of(state), instant ? 0 : Tints.FadeSeconds);
    }
}
