using Engine.Motion;
using Engine.UI;
using Game.UI;
using IAP.Shop;
using UI.Screens;

namespace Game.Economy;

/// <summary>The player's coins and diamonds at the top of a screen. They stand at the same place on all of them.</summary>
public sealed class Balances
{
    private ShopPlus[] shopButtons = [];
    private Button? diamondsButton;

    public Balances(UiRect screen)
    {
        var side = WindowSide.Left(screen);
        Coins = CurrencyPill.Add(side, "coin", "0", hasMore: true);
        Diamonds = CurrencyPill.Add(side, "diamond", "0", hasMore: true);
        Coins.HasMore = Diamonds.HasMore = false;
        Stack(false);
    }

    public CurrencyPill Coins { get; }

    public CurrencyPill Diamonds { get; }

    /// <summary>One below the other they leave the middle to the distance of a run, and nothing leads to the shop.</summary>
    /// <param name="seconds">How long the diamonds take to their other place.</param>
    public void Stack(bool isStacked, float seconds = 0)
    {
        var (last, width) = (Diamonds.Rect.AnchoredPosition, Diamonds.Rect.Size.X);
        Coins.Rect.At(Theme.Margin, 52, isStacked ? 240 : 290, CurrencyPill.Height);
        if (isStacked)
            Diamonds.Rect.At(Theme.Margin, 150, 240, CurrencyPill.Height);
        else
            Diamonds.Rect.At(372, 52, 258, CurrencyPill.Height);

        SetButtonsAllowed(!isStacked);
        Diamonds.World.Get<Tweens>().Kill(Diamonds.Rect);
        var next = Diamonds.Rect.AnchoredPosition;
        if (seconds <= 0 || last == next)
            return;

        // The icon goes on from where it was, and around the coins.
        Diamonds.Rect.AnchoredPosition = last with { X = last.X + ((Diamonds.Rect.Size.X - width) * Diamonds.Rect.Pivot.X) };
        Diamonds.Rect.AnchoredXTo(next.X, seconds).WithEase(isStacked ? Ease.InOutCubic : Ease.OutCubic).Unscaled();
        Diamonds.Rect.AnchoredYTo(next.Y, seconds).WithEase(isStacked ? Ease.OutCubic : Ease.InOutCubic).Unscaled();
    }

    /// <summary>Keeps both at what the player owns. On the idle screen they also lead to the shop, and the diamonds can be explained.</summary>
    /// <param name="screen">Where they are, so that icons fly to them.</param>
    public Balances Follow(ScreenType screen = ScreenType.None)
    {
        Coins.Object.Add(new CurrencyCounter { Pill = Coins, Currency = RewardType.Money, ScreenType = screen });
        Diamonds.Object.Add(new CurrencyCounter { Pill = Diamonds, Currency = RewardType.Gold, ScreenType = screen });
        if (screen != ScreenType.Idle)
            return this;

        shopButtons =
        [
            Coins.Object.Add(new ShopPlus { Pill = Coins, Section = ShopSectionType.Soft }),
            Diamonds.Object.Add(new ShopPlus { Pill = Diamonds, Section = ShopSectionType.Hard }),
        ];
        diamondsButton = Diamonds.Rect.AddButton(top: 12, bottom: 12).OpensInfo("Info/DiamondsTitle", "Info/Diamonds", "diamond");
        Diamonds.Object.Add(new ShopIdleButtonNotifier { Mark = Diamonds.More!.Rect.AddBadge("!", size: 42).Transform.Parent!.Object });
        return this;
    }

    /// <summary>Those that lead to the shop still show only where they may.</summary>
    private void SetButtonsAllowed(bool isAllowed)
    {
        diamondsButton?.Interactable = isAllowed;
        foreach (var button in shopButtons)
            button.IsAllowed = isAllowed;
    }
}
