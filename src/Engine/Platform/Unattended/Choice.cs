namespace Engine.Platform.Unattended;

/// <summary>One of several names, in small letters or capitals. Unlike <see cref="Enum"/> it takes neither numbers nor lists.</summary>
public static class Choice
{
    public static bool TryParse<T>(string name, out T value) where T : struct, Enum
    {
        value = default;
        return Enum.GetNames<T>().Contains(name, StringComparer.OrdinalIgnoreCase) && Enum.TryParse(name, ignoreCase: true, out value);
    }

    /// <summary>For an option of the command line, whose mistakes tell what there is.</summary>
    public static T Parse<T>(string option, string name) where T : struct, Enum =>
        TryParse<T>(name, out var value)
            ? value
            : throw new UsageException($"{option} needs {string.Join(", ", Enum.GetNames<T>())}, not '{name}'.");
}
