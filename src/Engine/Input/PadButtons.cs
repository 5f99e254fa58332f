namespace Engine.Input;

/// <summary>
/// The buttons of a game controller that do the same as a key. Whoever asks <see cref="PlayerInput"/> for the key hears of them, too, and who
/// wants to know which of both it was asks for the button.
/// </summary>
public static class PadButtons
{
    /// <summary>The one that players know best comes first.</summary>
    public static ReadOnlySpan<Key> Of(Key key) => key switch
    {
        Key.Up => [Key.PadUp],
        Key.Down => [Key.PadDown],
        Key.Left => [Key.PadLeft],
        Key.Right => [Key.PadRight],
        Key.Enter => [Key.PadSouth],
        Key.Space => [Key.PadWest, Key.RightTrigger],
        Key.Escape => [Key.PadEast],
        Key.R => [Key.PadBack],
        Key.I => [Key.PadNorth],
        _ => [],
    };
}
