using Engine.Input;

namespace Engine.UI;

/// <summary>
/// What the player presses with keys, or with the buttons of a game controller. There is a focus only while the player uses them;
/// <see cref="FocusKeys"/> leads it.
/// </summary>
/// <remarks>
/// Where the world can be touched, it is one more stop: Tab past the last control leads there, and Escape. On a popup the focus comes by itself.
/// </remarks>
public sealed class KeyFocus
{
    /// <summary>As the wheel counts them.</summary>
    private const float LinesAnArrow = 2;

    /// <summary>A focus that has just gone was still meant to be pressed, unless the player wanted to be rid of it.</summary>
    private const double SecondsToSeeItGone = 0.4;

    /// <summary>Nobody decides any faster to pay for what has just come up.</summary>
    private const double SecondsToSeePrice = 0.6;

    /// <summary>Players soon know where they find that.</summary>
    private const double SecondsToSeeProposal = 0.3;

    private readonly FocusTargets targets;
    private readonly HastyTaps hastyTaps;
    private readonly Clock clock;
    private int moves;
    private double goneAt = double.NegativeInfinity;

    /// <summary>When the focus came with a new screen, without the player's doing.</summary>
    private double cameAt = double.NegativeInfinity;

    /// <summary>
    /// The player's choice where the world can be touched; null is the world itself. It gets the focus back after popups, and after a screen
    /// has made room for something.
    /// </summary>
    private Control? chosenBesideWorld;
    private bool hasChosen;

    /// <summary>What covers the world next says what it wants pressed, although the focus may be on something that it lifts.</summary>
    private bool awaitsCover;

    internal KeyFocus(FocusTargets targets, HastyTaps hastyTaps, Clock clock) =>
        (this.targets, this.hastyTaps, this.clock) = (targets, hastyTaps, clock);

    /// <summary>After <see cref="Current"/> has changed.</summary>
    public event Action? Changed;

    /// <summary>Has the focus, and can be seen unless <see cref="IsScrolledAway"/>.</summary>
    public Control? Current { get; private set; }

    /// <summary>
    /// What players probably want to press next where the world can be touched. It has the focus there until they lead it elsewhere, or
    /// can't use what they have chosen any more. While it can't be used itself, the world has the focus, and the first arrow leads to it.
    /// </summary>
    public Control? Proposal { get; set; }

    /// <summary>The player reads on in a list. The next press only leads back.</summary>
    public bool IsScrolledAway => ListAround(Current) is { } list && !list.Rect.ContainsWorld(Current!.Rect.WorldCenter);

    /// <summary>A popup or a full screen leaves nothing of the world to the player.</summary>
    public bool IsWorldCovered => targets.IsWorldCovered;

    /// <summary>Set while the game needs these keys itself. Then there is no focus, but controls keep keys of their own.</summary>
    public bool IsOff { get; set; }

    /// <summary>The player has hardly seen yet what it would cost to press this.</summary>
    internal bool IsTooNewToPay => Current is { IsCostly: true }
        && clock.UnscaledTime - cameAt < (Current == Proposal ? SecondsToSeeProposal : SecondsToSeePrice);

    /// <summary>
    /// Whether a key that goes down now is left to the game: Space wherever nothing covers the world, Enter while nothing has the focus.
    /// </summary>
    public bool IsForWorld(Key key) => (key == Key.Space || (Current is null && clock.UnscaledTime - goneAt > SecondsToSeeItGone)) && !IsWorldCovered;

    /// <summary>Shows players with keys the way to what they have asked for, once the world can be touched. Null is the world itself.</summary>
    public void LeadBesideWorld(Control? next) => (chosenBesideWorld, hasChosen) = (next, true);

    /// <summary>To one of four sides.</summary>
    internal void Step(Vector2 way) =>
        Lead(Current is null ? (targets.IsInReach(Proposal) ? Proposal : targets.FindMain()) : targets.FindNearest(Current, way) ?? ReadOn(way));

    /// <summary>From a card to what lies on it, which no other key leads to beside the world.</summary>
    internal void StepOnto()
    {
        if (Current is not null && !IsWorldCovered)
            Lead(targets.FindOnCard(Current));
    }

    /// <summary>In reading order. Whoever comes to a text field this way wants to write.</summary>
    internal void StepOn(Control? from, bool isBackwards)
    {
        Lead(targets.FindNext(from, isBackwards) ?? (IsWorldCovered ? targets.FindNext(null, isBackwards) : null));
        (Current as TextField)?.BeginTyping();
    }

    internal void ScrollBack() => ListAround(Current)?.Reveal(Current!.FocusArea);

    /// <summary>The player knows where the focus is now.</summary>
    internal void Lead(Control? next)
    {
        hastyTaps.Forget();
        Choose(next);
        Show(next);
        HasBeenSeen();
    }

    internal void HasBeenSeen() => cameAt = Current is { IsPrecious: true } ? clock.UnscaledTime : double.NegativeInfinity;

    /// <summary>The player wants this one, so that the focus comes back to it.</summary>
    internal void Choose(Control? chosen)
    {
        chosen?.FocusedAt = ++moves;
        if (!IsWorldCovered)
            LeadBesideWorld(chosen);
    }

    /// <summary>Follows what has come, gone or been covered.</summary>
    internal void Settle(bool isUsed)
    {
        var old = Current;
        if (!isUsed || IsOff)
        {
            (chosenBesideWorld, hasChosen) = (null, false);
            Show(null);
        }
        else if (!IsWorldCovered)
        {
            awaitsCover = true;
            Show(FindBesideWorld());
        }
        else if (awaitsCover || !targets.IsInReach(Current) || Current.IsWholeScreen || !FocusTargets.KeepsFocus(Current))
        {
            awaitsCover = false;
            Show(FindHeir() ?? targets.FindMain());
        }

        if (old is not null && Current is null && !IsOff)
            goneAt = clock.UnscaledTime;
        // Between the controls of one screen it only follows the player.
        if (Current != old && !targets.IsInReach(old))
            cameAt = clock.UnscaledTime;
    }

    private static ScrollView? ListAround(Control? control) => control.OrNull()?.Object.GetInParents<ScrollView>();

    /// <summary>Players go through a list from top to bottom, also when a row has nothing more to press once it was used.</summary>
    private Control? FindHeir() => ListAround(Current) is { } list
        && targets.FindNearest(Current!, -Vector2.UnitY) is { } next
        && ListAround(next) == list
        ? next
        : null;

    /// <summary>Past the last control there may still be more to read in a list.</summary>
    /// <returns>Who has the focus then.</returns>
    private Control? ReadOn(Vector2 way)
    {
        targets.FindList()?.PointerWheel(way * LinesAnArrow);
        return Current;
    }

    private Control? FindBesideWorld() =>
        hasChosen && (chosenBesideWorld is null || IsStillThere(chosenBesideWorld)) ? chosenBesideWorld
        : targets.IsInReach(Proposal) && Proposal.IsUsable ? Proposal
        : null;

    /// <summary>What was bought keeps the focus, although the next one may be too dear.</summary>
    private bool IsStillThere(Control chosen) => targets.IsInReach(chosen) && (chosen.Interactable || chosen.IsCostly);

    private void Show(Control? next)
    {
        if (next == Current)
            return;

        Current = next;
        ListAround(next)?.Reveal(next!.FocusArea);
        Changed?.Invoke();
    }
}
