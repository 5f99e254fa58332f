using Engine.Content;

namespace Engine.UI;

/// <summary>
/// A typeface with others behind it for letters that it lacks. Make each once; it lives as long as the program and reads
/// its files when a text first needs them.
/// </summary>
public sealed class Font
{
    private readonly FontFace[] faces;
    private readonly Lazy<FontFace> main;
    private FontFace? preferred;

    /// <param name="files">Names in content/fonts, the main one first.</param>
    public Font(params ReadOnlySpan<string> files)
    {
        if (files.Length == 0)
            throw new ArgumentException("A font needs at least one file.", nameof(files));

        faces = new FontFace[files.Length];
        for (var i = 0; i < files.Length; i++)
            faces[i] = FaceOf(files[i]);

        main = new Lazy<FontFace>(() => Array.Find(faces, static face => face.IsUsable) ?? faces[0]);
    }

    /// <summary>
    /// A file that comes before all others, such as that of the player's language; null for none. Texts that stand already follow with
    /// <see cref="Label.SetAnew"/>.
    /// </summary>
    public string? Preferred
    {
        get;
        set
        {
            field = value;
            preferred = value is null ? null : FaceOf(value);
        }
    }

    /// <summary>Gives lines their height, whatever letters they hold. There are no texts when none of the files can be used.</summary>
    internal FontFace Main => preferred is { IsUsable: true } ? preferred : main.Value;

    /// <summary>The first face that has the letter; the main one when none has.</summary>
    internal FontFace FaceFor(int codepoint)
    {
        if (preferred is { IsUsable: true } && preferred.Has(codepoint))
            return preferred;

        foreach (var face in faces)
        {
            if (face.IsUsable && face.Has(codepoint))
                return face;
        }

        return Main;
    }

    private static FontFace FaceOf(string file) => FontFace.Of(Path.Combine(ContentIndex.FindFolder(), "fonts", file));
}
