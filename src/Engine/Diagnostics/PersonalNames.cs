using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Who plays, and on which machine. Reports that may be passed on don't tell.</summary>
public static class PersonalNames
{
    /// <summary>Only in paths and addresses, and not only in those below the home folder: elsewhere they are mostly ordinary words.</summary>
    private static readonly Regex Names = new(
        $@"(?<=[\\/'(])({string.Join('|', Find().Select(Regex.Escape))})(?!\w)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);

    public static string Hide(string text) => Names.Replace(text, "~");

    private static IEnumerable<string> Find()
    {
        string[] names = [Environment.UserName, Environment.MachineName, Path.GetFileName(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile))];
        return names.Where(static name => name.Length > 0);
    }
}
