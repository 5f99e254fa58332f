namespace Engine.Preferences;

/// <summary>How much of what was stored could be read.</summary>
public enum PreferenceCondition
{
    /// <summary>All of it, or nothing was stored yet.</summary>
    Whole,

    /// <summary>The file was damaged or gone. What it lacked came from the copy before it, so the last changes may be undone.</summary>
    Restored,

    /// <summary>The file was damaged, and some values are in no copy either.</summary>
    Incomplete,

    /// <summary>The file could not be opened. Nothing is saved this time, so that whatever it holds stays.</summary>
    Unreachable,
}
