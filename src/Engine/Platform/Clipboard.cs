namespace Engine.Platform;

/// <summary>Text to paste elsewhere. Without a window it stays within the program.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
