using Engine.UI;

namespace UI.Animation.Currency;

/// <summary>Icons that shall fly to a counter.</summary>
public sealed record CurrencyFlyRequest
{
    public const int MostIcons = 20;

    public required RewardType Type { get; init; }

    public required double Amount { get; init; }

    /// <summary>The screen whose counter they fly to.</summary>
    public required ScreenType Screen { get; init; }

    /// <summary>On the interface canvas, like <see cref="UiRect.WorldCenter"/>. Without it nothing flies.</summary>
    public required Vector2? Source { get; init; }

    public required int IconCount { get; init => field = Math.Clamp(value, 0, MostIcons); }

    /// <summary>Gives the player the amount. Otherwise it's theirs already, and the icons only show it.</summary>
    public bool AddCurrency { get; init; } = true;

    public Action? OnComplete { get; init; }

    /// <summary>For each icon that arrives.</summary>
    public Action? OnEveryFly { get; init; }
}
