namespace Game.Core;

/// <summary>The terms of what the information screen tells.</summary>
public sealed record Explanation(string Text, string Title = "Generic/Info");
