namespace Game.UI;

/// <summary>The colours of a toy block: its face from top to bottom, and the lip below it.</summary>
public sealed record Tone(Color Top, Color Bottom, Color Lip)
{
    /// <summary>Launcher, neutral.</summary>
    public static readonly Tone Blue = From("4FB9FF", "1E86F5", "0F58BF");

    /// <summary>Whirlix, titles.</summary>
    public static readonly Tone Red = From("FF6F7E", "F5304B", "B3123A");

    /// <summary>Income, quests.</summary>
    public static readonly Tone Purple = From("B57BFF", "7C3FF2", "4E1FB0");

    /// <summary>Can be bought, plus.</summary>
    public static readonly Tone Green = From("7CE84F", "2FC23A", "16852E");

    /// <summary>Reward, boost.</summary>
    public static readonly Tone Yellow = From("FFE45C", "FFB90F", "D97C00");

    /// <summary>Cannot be used.</summary>
    public static readonly Tone Grey = From("C3CBDD", "96A1BC", "66718F");

    private static Tone From(string top, string bottom, string lip) =>
        new(Color.FromHex(top), Color.FromHex(bottom), Color.FromHex(lip));
}
