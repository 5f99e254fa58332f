namespace Engine.Input;

/// <summary>What stands on the four buttons of a game controller that lie under the right thumb.</summary>
public enum ControllerKind
{
    /// <summary>There is no controller.</summary>
    None,

    /// <summary>A below, B to the right.</summary>
    Letters,

    /// <summary>B below, A to the right.</summary>
    SwappedLetters,

    /// <summary>A cross below, a circle to the right.</summary>
    Shapes,
}
