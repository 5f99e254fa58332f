using Engine.UI;

namespace UI.Animation.Currency;

/// <summary>Where the icons of a reward land, one place for each reward and screen. Counters enter themselves.</summary>
public sealed class CurrencyUIRegistry
{
    private readonly Dictionary<(RewardType, ScreenType), UiRect> targets = [];

    /// <summary>The newest counter of a screen counts.</summary>
    public void Register(RewardType type, ScreenType screen, UiRect target) => targets[(type, screen)] = target;

    public bool IsReady(RewardType type, ScreenType screen) => GetTarget(type, screen) is not null;

    /// <summary>Null when the screen doesn't show such a counter, or is gone.</summary>
    public UiRect? GetTarget(RewardType type, ScreenType screen) => targets.GetValueOrDefault((type, screen)).OrNull();
}
