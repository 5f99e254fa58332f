namespace Engine.Input;

/// <summary>Keys or buttons, each changing at most once a frame so that no short tap is missed.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] held = new bool[count];
    private readonly bool[] changed = new bool[count];
    private readonly bool[] repeated = new bool[count];

    /// <summary>Whether any went down in this frame.</summary>
    public bool HasPress { get; private set; }

    public bool IsHeld(int index) => held[index];

    public bool IsPressed(int index) => held[index] && changed[index];

    public bool IsReleased(int index) => !held[index] && changed[index];

    /// <summary>Went down, or was reported again while it is held.</summary>
    public bool IsPressedAgain(int index) => IsPressed(index) || repeated[index];

    public void BeginFrame()
    {
        Array.Clear(changed);
        Array.Clear(repeated);
        HasPress = false;
    }

    /// <summary>It is up, but nobody has let it go.</summary>
    public void Drop(int index) => held[index] = changed[index] = false;

    /// <summary>False when the change has to wait for the next frame.</summary>
    public bool TrySet(int index, bool down)
    {
        if (held[index] == down)
        {
            repeated[index] = down;
            return true;
        }

        if (changed[index])
            return false;

        held[index] = down;
        changed[index] = true;
        HasPress |= down;
        return true;
    }
}
