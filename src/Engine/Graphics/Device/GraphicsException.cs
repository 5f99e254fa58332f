namespace Engine.Graphics;

/// <summary>The graphics driver, or a shader, doesn't do what was asked of it.</summary>
public sealed class GraphicsException(string message) : Exception(message);
