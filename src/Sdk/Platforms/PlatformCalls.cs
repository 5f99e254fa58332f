namespace Sdk;

internal static class PlatformCalls
{
    /// <summary>One platform that fails keeps nothing from the others, and the game goes on.</summary>
    public static void Tell<T>(this T platform, string subject, Action<T> call) where T : IPlatform
    {
        try
        {
            call(platform);
        }
        catch (Exception exception)
        {
            Log.Error($"{platform.Name} can't take the event '{subject}'.", exception);
        }
    }
}
