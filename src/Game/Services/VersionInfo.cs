using System.Reflection;
using Engine.Content;

namespace Game.Services;

/// <summary>Which build this is. That of a package may write it into the file; otherwise the program itself knows its version and commit.</summary>
[SettingsFile("VersionInfo", IsOptional = true)]
public sealed record VersionInfo
{
    private static readonly string[] Program =
        typeof(VersionInfo).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+');

    public string Version { get; init; } = Program[0];

    public string BuildNumber { get; init; } = Program is [_, { Length: > 8 } commit] ? commit[..8] : "";

    public override string ToString() => BuildNumber.Length > 0 ? $"{Version}+{BuildNumber}" : Version;
}
