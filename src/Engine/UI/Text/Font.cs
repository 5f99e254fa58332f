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

    /// <param name="files">Names in content/fonts, the main one first.</param>
    public Font(params ReadOnlySpan<string> files)
    {
        if (files.Length == 0)
            throw new ArgumentException("A font needs at least one file.", nameof(files));

        faces = new FontFace[files.Length];
        for (var i = 0; i < files.Length; i++)
            faces[i] = FontFace.Of(Path.Combine(ContentIndex.FindFolder(), "fonts", files[i]));

        main = new Lazy<FontFace>(() => Array.Find(faces, static face => face.IsUsable) ?? faces[0]);
    }

    /// <summary>Gives lines their height, whatever letters they hold. There are no texts when none of the files can be used.</summary>
    internal FontFace Main => main.Value;

    /// <summary>The first face that has the letter; the main one when none has.</summary>
    internal FontFace FaceFor(int codepoint)
    {
        foreach (var face in faces)
        {
            if (face.IsUsable && face.Has(codepoint))
                return face;
        }

        return Main;
    }
}
