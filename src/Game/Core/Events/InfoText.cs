namespace Game.Core;

/// <summary>What the information screen tells: two terms, and perhaps one of content/icons.</summary>
/// <param name="HasDiamondPrice">It also tells how prices in diamonds rise.</param>
public sealed record InfoText(string Text, string Title = "Generic/Info", string? Icon = null, bool HasDiamondPrice = false);
