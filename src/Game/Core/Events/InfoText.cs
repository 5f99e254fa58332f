namespace Game.Core;

/// <summary>What the information screen tells: two terms, and perhaps one of content/icons.</summary>
public sealed record InfoText(string Text, string Title = "Generic/Info", string? Icon = null);
