/*
 * Makes a fresh temporary directory, fills it by chained calls to With, which create
 * subdirectories as needed and overwrite existing files, and hands it out as a ContentIndex.
 * Dispose deletes the directory with everything in it.
 */
using Engine.Content;

namespace Engine.Tests.Content;

/// <summary>A content folder of its own for one test.</summary>
internal sealed class ContentFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("content").FullName;

    public ContentFolder With(string name, string text)
    {
        var path = System.IO.Path.Combine(Path, name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return this;
    }

    public ContentIndex Index() => new(Path);

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
