using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Who plays, and on which machine. Reports that may be passed on don't tell.</summary>
public static class PersonalNames
{
    /// <summary>Containers may have neither a user nor a home.</summary>
    private static readonly Regex Names =
        SearchFor(Environment.UserName, Environment.MachineName, Path.GetFileName(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile)));

    public static string Hide(string text) => Names.Replace(text, "~");

    /// <summary>Only in paths and addresses, and not only in those below the home folder: elsewhere they are mostly ordinary words.</summary>
    /// <param name="names">Those that are empty are nowhere. Searched for, they would be behind every slash.</param>
    internal static Regex SearchFor(params IEnumerable<string> names)
    {
        // Of "anna.smith" the end would stay if "anna" came first.
        var known = names.Where(static name => name.Length > 0).OrderByDescending(static name => name.Length)
            .Select(Regex.Escape).DefaultIfEmpty("(?!)");
        return new Regex($@"(?<=[\\/'(])({string.Join('|', known)})(?!\w)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
