using Autofac;
using Managers.Installer;
using Utilities;

namespace Managers;

/// <summary>What analytics events carry, by the names that the analytics have for it. Before the main scene there is nothing.</summary>
public sealed partial class SDKController
{
    private static AnalyticsContainer? Analytics => ManagerInstaller.MainContainer?.Resolve<AnalyticsContainer>();

    /// <inheritdoc cref="AnalyticsContainer.Get"/>
    public static string? GetParameter(string name) => Analytics?.Get(name);

    /// <inheritdoc cref="AnalyticsContainer.Set"/>
    public static void SetParameter(string name, string value) => Analytics?.Set(name, value);

    /// <inheritdoc cref="AnalyticsContainer.GetParametersForEvent"/>
    public static Dictionary<string, string> GetParametersForEvent(string name) => Analytics?.GetParametersForEvent(name) ?? [];

    /// <inheritdoc cref="AnalyticsContainer.GetSnapshot"/>
    public static Dictionary<string, string> GetSnapshot() => Analytics?.GetSnapshot() ?? [];
}
