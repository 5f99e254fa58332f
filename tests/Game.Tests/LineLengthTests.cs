/*
 * Finds lines of C# code that are longer than .editorconfig allows, and fails with a list of file,
 * line and length.
 */
using Engine.Content;

namespace Game.Tests;

/// <summary>Editors show how long a line of code may be, but let it grow all the same.</summary>
public sealed class LineLengthTests
{
    private const string Setting = "max_line_length = ";

    [Fact]
    public void No_line_of_code_is_longer_than_the_editors_are_told()
    {
        var root = Path.GetFullPath(Path.Combine(ContentIndex.FindFolder(), ".."));
        // Fails too if the setting is missing or stands there twice.
        var setting = File.ReadLines(Path.Combine(root, ".editorconfig")).Single(line => line.StartsWith(Setting, StringComparison.Ordinal));
        var most = int.Parse(setting.AsSpan(Setting.Length));

        // Backslashes are replaced first, so that the obj folders are recognised on Windows as
        // well. Lines are counted from 0, hence the added 1.
        var tooLong = string.Join('\n',
            from folder in (string[])["src", "tests", "scripts"]
            from path in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
            let file = Path.GetRelativePath(root, path).Replace('\\', '/')
            where !file.Contains("/obj/", StringComparison.Ordinal)
            from line in File.ReadLines(path).Index()
            where line.Item.Length > most
            select $"{file}:{line.Index + 1} has {line.Item.Length} characters.");

        Assert.True(tooLong.Length == 0, tooLong);
    }
}
