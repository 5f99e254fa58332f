using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using IAP.Shop;
using Kestrun.Whirlix;
using Scriptables;
using SpinnerEnergySystem;
using Tickwell;
using UI.Screens;

namespace Game.Tests.Flow;

/// <summary>Presses, drags and waits without sense. After every frame the player's books must balance.</summary>
internal sealed class RandomPlayer
{
    private static readonly Key[] Keys = [Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];

    private readonly RunningGame game;
    private readonly Random random;
    private readonly PlayerInput input;
    private readonly List<string> deeds = [];
    private Books before;
    private bool hasEarned;
    private int chests;

    public RandomPlayer(RunningGame game, int seed)
    {
        (this.game, random) = (game, new Random(seed));
        game.RunToIdle();
        game.RunUntil(static () => Stopwatch.IsInitialized);
        input = game.World.Get<PlayerInput>();
        GameEvents.RunEndFlowStarted += () => hasEarned = true;
        GameEvents.RunCoinCollected += _ => hasEarned = true;
        GameEvents.CollectableCollected += _ => hasEarned = true;
        GameEvents.ChestClaimed += _ => chests++;
        before = Books.Read();
    }

    private static WhirlixController Whirlix => CurrentWhirlix.Instance.Controller!;

    private static bool IsAtLauncher =>
        GameEvents.IsIdleScreenFree && !Whirlix.HasLaunched && !IsLevelChanging && !TestGame.Service<UpgradeSales>().IsLocked;

    private static bool IsLevelChanging => TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning;

    private Vector2 Anywhere => game.World.Get<Screen>().Size * new Vector2(random.NextSingle(), random.NextSingle());

    public void Play(int deedCount)
    {
        for (var i = 0; i < deedCount; i++)
        {
            // Nobody stays in the settings for long.
            if (GameEvents.CurrentPopup != ScreenType.None && random.Next(4) == 0)
                Press(Key.Escape, frames: 3);

            switch (random.Next(8))
            {
                case < 4:
                    PressSomeButton();
                    break;
                case 4:
                    Drag(Anywhere, Anywhere, random.Next(1, 10));
                    break;
                case 5:
                    Press(Keys[random.Next(Keys.Length)], random.Next(1, 40));
                    break;
                case 6:
                    Pull();
                    break;
                default:
                    Note("waits");
                    game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(random.Next(30))));
                    Run(random.Next(300));
                    break;
            }

            Run(random.Next(30));
        }
    }

    /// <summary>Escape and Enter are all that it takes.</summary>
    public void GoBackAndLaunch()
    {
        for (var tries = 0; !IsAtLauncher; tries++)
        {
            Assert.True(tries < 200, $"Stuck on {GameEvents.CurrentScreen}, {GameEvents.CurrentPopup}, {Whirlix.Phase} after: {string.Join(", ", deeds.TakeLast(10))}");
            Press(tries % 3 == 2 ? Key.Enter : Key.Escape, frames: 3);
            Run(60);
        }

        game.Do(TestGame.Service<SpinnerEnergyManager>().RefillToFull);
        before = Books.Read();
        Pull();
        game.RunUntil(static () => Whirlix.IsSpinning);
    }

    private void PressSomeButton()
    {
        var buttons = game.World.FindAll<Button>().FindAll(static button => button.IsUsable);
        if (buttons.Count == 0)
            return;

        var button = buttons[random.Next(buttons.Count)];
        Note($"presses {button.Object.Name}");
        var place = game.World.Get<UserInterface>().Space.ToPixels(button.Rect.WorldCenter);
        Drag(place, place, random.Next(1, 5));
    }

    private void Pull()
    {
        Note("pulls");
        var sled = game.World.Get<Screen>().Size * new Vector2(0.5f, 0.4f);
        Drag(sled, sled - new Vector2(0, 220), 30);
    }

    private void Drag(Vector2 from, Vector2 to, int frames)
    {
        input.Send(InputEvent.Press(from));
        Run(2);
        input.Send(InputEvent.Move(to));
        Run(frames);
        input.Send(InputEvent.Release());
        Run(2);
    }

    private void Press(Key key, int frames)
    {
        Note($"presses {key}");
        input.Send(InputEvent.Key(key, down: true));
        Run(frames);
        input.Send(InputEvent.Key(key, down: false));
        Run(2);
    }

    private void Note(string deed) => deeds.Add($"{deed} on {GameEvents.CurrentScreen}/{GameEvents.CurrentPopup}/{Whirlix.Phase}");

    private void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            (hasEarned, chests) = (false, 0);
            game.RunFrames(1);
            if (IsLevelChanging)
                Thread.Sleep(1);

            var now = Books.Read();
            if (now.Level == before.Level && now.FindFault(before, hasEarned, chests) is { } fault)
                Assert.Fail($"{fault}: {before} became {now} after: {string.Join(", ", deeds.TakeLast(10))}");

            before = now;
        }
    }

    /// <param name="Goods">All that coins and diamonds buy, but energy and boosts.</param>
    /// <param name="BoostEnds">Of all boosts together.</param>
    /// <param name="Gifts">How often the shop gave diamonds today.</param>
    private readonly record struct Books(int Level, double Coins, double Diamonds, int Energy, int Goods, long BoostEnds, int Gifts, long ChestEnd)
    {
        private static readonly string[] Boosts = ["autocoinx3", "ProfitX2", "ProfitX5"];

        public static Books Read()
        {
            var (wallet, upgrades) = (TestGame.Service<CurrencyWallet>(), TestGame.Service<UpgradeSales>());
            var gifts = TestGame.Service<ShopDailyStore>().Of(ShopDailyItemType.Diamond);
            return new Books(
                TestGame.Service<ILevelDatabaseProvider>().GetCurrentSaveLevel(),
                wallet.Money.Balance,
                wallet.Gold.Balance,
                TestGame.Service<SpinnerEnergyManager>().CurrentSegments,
                Enum.GetValues<ThreeButtonUpgradeType>().Sum(upgrades.LevelOf) + TestGame.Service<BoosterSales>().Level,
                Boosts.Sum(EndOf),
                gifts.ClaimedFreeCount + gifts.ClaimedRewardedCount,
                EndOf("IdleChestReward"));
        }

        public string? FindFault(Books before, bool hasEarned, int chests)
        {
            var hasPaid = Coins < before.Coins || Diamonds < before.Diamonds;
            var hasBoughtCoins = Coins > before.Coins && Diamonds < before.Diamonds;
            var hasMore = Energy > before.Energy || BoostEnds > before.BoostEnds || hasBoughtCoins;
            var hasEarnedHere = hasEarned || chests > 0 || hasBoughtCoins || Gifts == before.Gifts + 1;
            return Coins < 0 || Diamonds < 0 ? "A debt"
                : hasPaid && Goods == before.Goods && !hasMore ? "Paid for nothing"
                : Goods != before.Goods && (!hasPaid || Goods != before.Goods + 1) ? "Got without paying"
                : (Coins > before.Coins || Diamonds > before.Diamonds) && !hasEarnedHere ? "Earned by nothing"
                : chests > 1 || (chests == 1 && ChestEnd == before.ChestEnd) ? "A chest that pays again"
                : null;
        }

        private static long EndOf(string countdown) => Stopwatch.TryGet(countdown, out var watch) ? watch.EndDate : 0;
    }
}
