namespace Engine.Platform.Unattended;

/// <summary>The user asked for something that can't be done; the message tells what and where.</summary>
public sealed class UsageException(string message) : Exception(message);
