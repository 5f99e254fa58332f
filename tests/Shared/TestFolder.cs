namespace Tests;

/// <summary>A folder for one test, which goes with it. It can stand for its path.</summary>
internal sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("whirlix").FullName;

    public static implicit operator string(TestFolder folder) => folder.Path;

    public override string ToString() => Path;

    public string PathOf(string file) => System.IO.Path.Combine(Path, file);

    public string Read(string file) => File.ReadAllText(PathOf(file));

    /// <param name="file">It may lie in a folder that doesn't exist yet.</param>
    public TestFolder Write(string file, string text)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(PathOf(file))!);
        File.WriteAllText(PathOf(file), text);
        return this;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
