using System.Text;
using Engine.UI;

namespace UI.Animation.Currency;

/// <summary>Where the icons of a reward land, one place for each reward and screen, and in which way. Counters enter themselves.</summary>
public sealed class CurrencyUIRegistry(CurrencyFlySettings settings, CurrencyFlyAnimatorService animator)
{
    private readonly Dictionary<(RewardType, ScreenType), (UiRect Target, Label? Counter)> counters = [];

    /// <summary>The newest counter of a screen counts.</summary>
    /// <param name="counter">Its number, if it has one.</param>
    public void Register(RewardType type, ScreenType screen, UiRect target, Label? counter = null) => counters[(type, screen)] = (target, counter);

    public bool IsReady(RewardType type, ScreenType screen) => GetTarget(type, screen) is not null;

    /// <summary>Null when the screen doesn't show such a counter, or is gone.</summary>
    public UiRect? GetTarget(RewardType type, ScreenType screen) => counters.GetValueOrDefault((type, screen)).Target.OrNull();

    /// <inheritdoc cref="GetTarget"/>
    public Label? GetCounter(RewardType type, ScreenType screen) => counters.GetValueOrDefault((type, screen)).Counter.OrNull();

    /// <summary>What icons are in while they fly there: the same above all screens.</summary>
    public UiRect? GetParent(RewardType type, ScreenType screen) => IsReady(type, screen) ? animator.Sky.Rect : null;

    public float GetDelayBetweenCurrencies(RewardType type, ScreenType screen) => settings.Of(type, screen).DelayBetweenCurrencies;

    public float GetAnimationSpeedMultiplier(RewardType type, ScreenType screen) => settings.Of(type, screen).AnimationSpeedMultiplier;

    public float GetScaleFactor(RewardType type, ScreenType screen) => settings.Of(type, screen).ScaleFactor;

    public CompositeFormat GetCurrencyStringFormat(RewardType type, ScreenType screen) => settings.Of(type, screen).CurrencyStringFormat;

    /// <summary>An amount with the words that the counter has around it.</summary>
    public string FormatCurrency(RewardType type, ScreenType screen, string amount) =>
        string.Format(CultureInfo.InvariantCulture, GetCurrencyStringFormat(type, screen), amount);
}
