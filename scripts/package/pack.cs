// Otherwise the SDK fetches a native compiler first.
#:property PublishAot=false

// Packs a folder for Linux or a Mac: pack.cs FOLDER PACKAGE.tar.gz
// These start a program only where its file says that it is one. Files on Windows say no such thing, so the package does, whatever system makes it.
using System.Formats.Tar;
using System.IO.Compression;

const UnixFileMode Data = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.GroupRead | UnixFileMode.OtherRead;
const UnixFileMode Program = Data | UnixFileMode.UserExecute | UnixFileMode.GroupExecute | UnixFileMode.OtherExecute;

var (folder, package) = (args[0], args[1]);
using var archive = new TarWriter(new GZipStream(File.Create(package), CompressionLevel.Optimal));
foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
{
    using var file = File.OpenRead(path);
    archive.WriteEntry(new PaxTarEntry(TarEntryType.RegularFile, Path.GetRelativePath(folder, path).Replace('\\', '/'))
    {
        // Only programs have no ending there.
        Mode = Path.HasExtension(path) ? Data : Program,
        ModificationTime = File.GetLastWriteTimeUtc(path),
        DataStream = file,
    });
}
