using System.Reflection;
using Engine.Content;

namespace Game.Services;

/// <summary>What the build of a package may write down. Otherwise the program itself knows its version and commit.</summary>
[SettingsFile("VersionInfo", IsOptional = true)]
public sealed record VersionInfoSO
{
    private static readonly string[] Program =
        typeof(VersionInfoSO).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+');

    public string Version { get; init; } = Program[0];

    public string BuildNumber { get; init; } = Program is [_, { Length: > 8 } commit] ? commit[..8] : "";
}

/// <summary>Which build this is.</summary>
public readonly record struct VersionInfo(string BuildVersion, string BuildNumber)
{
    public override string ToString() => BuildNumber.Length > 0 ? $"{BuildVersion}+{BuildNumber}" : BuildVersion;
}

public static class VersionInfoService
{
    public static VersionInfo GetVersionInfo(this GameWorld world)
    {
        var written = world.Settings<VersionInfoSO>();
        return new VersionInfo(written.Version, written.BuildNumber);
    }
}
