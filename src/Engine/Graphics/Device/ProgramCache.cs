using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Engine.Platform;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>
/// Keeps compiled shaders as the driver hands them out, for the next start. Not every driver keeps them by itself. Another driver or another
/// text of a shader is another file. Files that nobody has needed for long are deleted. May be used from any thread.
/// </summary>
public sealed class ProgramCache
{
    private const int SumSize = 8;
    private const int HeaderSize = SumSize + 4;

    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(60);
    private static readonly TimeSpan Renewal = TimeSpan.FromDays(1);

    private readonly string folder;

    /// <param name="folder">Holds nothing else.</param>
    public ProgramCache(string folder)
    {
        this.folder = folder;
        IsNew = !Directory.Exists(folder);
        Task.Run(DeleteOld).Forget("Deleting old shaders");
    }

    /// <summary>No earlier start has left anything.</summary>
    internal bool IsNew { get; }

    /// <param name="stages">The whole text of each.</param>
    internal static string KeyOf(GraphicsDevice device, IEnumerable<string> stages) => Convert.ToHexStringLower(
        SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\0', [device.Capabilities.Driver, .. stages]))).AsSpan(0, 16));

    /// <summary>False when the program is not there, or when the driver doesn't want it any more: then it has to be compiled.</summary>
    internal unsafe bool TryLoad(GL gl, uint program, string key)
    {
        if (Read(key) is not { } file)
            return false;

        var format = (GLEnum)BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(SumSize));
        fixed (byte* first = file.AsSpan(HeaderSize))
            gl.ProgramBinary(program, format, first, (uint)(file.Length - HeaderSize));

        // A format that the driver no longer knows is an error of OpenGL, too, which must not be taken for somebody else's.
        return gl.GetError() == GLEnum.NoError && gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0;
    }

    internal unsafe void Keep(GL gl, uint program, string key)
    {
        var file = new byte[HeaderSize + gl.GetProgram(program, ProgramPropertyARB.ProgramBinaryLength)];
        var (length, format) = (0u, default(GLEnum));
        fixed (byte* first = file.AsSpan(HeaderSize))
            gl.GetProgramBinary(program, (uint)(file.Length - HeaderSize), &length, &format, first);

        if (length == 0)
            return;

        Array.Resize(ref file, HeaderSize + (int)length);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(SumSize), (int)format);
        Sum(file).CopyTo(file, 0);
        Task.Run(() => Write(key, file)).Forget("Keeping a shader");
    }

    /// <summary>Of all that follows it.</summary>
    private static byte[] Sum(byte[] file) => SHA256.HashData(file.AsSpan(SumSize))[..SumSize];

    /// <summary>So that it isn't deleted as an old one. Where that can't be written down, it is of use all the same.</summary>
    private static void Renew(string path)
    {
        try
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(path) > Renewal)
                File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
        }
    }

    private string PathOf(string key) => Path.Combine(folder, key);

    /// <summary>Null for a damaged file too: drivers may crash on those.</summary>
    private byte[]? Read(string key)
    {
        try
        {
            var path = PathOf(key);
            if (!File.Exists(path))
                return null;

            var file = File.ReadAllBytes(path);
            if (file.Length <= HeaderSize || !file.AsSpan(0, SumSize).SequenceEqual(Sum(file)))
                return null;

            Renew(path);
            return file;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void Write(string key, byte[] file)
    {
        // Whole or not at all, even if the program ends meanwhile or two threads keep the same one.
        var draft = $"{PathOf(key)}.{Environment.CurrentManagedThreadId}.new";
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(draft, file);
            File.Move(draft, PathOf(key), overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The next start compiles it again. On a full disk, half of it would take the last room from the saved game.
            Folders.TryDelete(draft);
        }
    }

    private void DeleteOld()
    {
        if (!Directory.Exists(folder))
            return;

        foreach (var path in Directory.EnumerateFiles(folder))
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(path) > Lifetime)
                Folders.TryDelete(path);
        }
    }
}
