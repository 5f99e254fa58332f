/*
 * Drives a whole game with seeded random input and compares it with PlayerBooks after each frame
 * that Run plays. Play picks the deeds, which turn into input events and calls of Run;
 * GoBackAndLaunch then leads back to the launcher, checks what is shown there, and launches. Run
 * may also end the game in the middle of a deed and start it again from the same data folder,
 * which replaces both game and books. Code that follows a Run must therefore ask the fields and
 * services anew instead of keeping what it got before.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text.Json;
using BrenvicV3;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using Game.UI;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using QuestSystem;
using Sdk;
using SpinnerEnergySystem;
using Tickwell;
using UI.Screens;

namespace Game.Tests.Flow;

/// <summary>
/// Presses, drags and waits without sense, with a controller that comes and goes, meets adverts that end in every way, and sometimes leaves in
/// the middle of one or right after a purchase. Meanwhile the maker begins and ends A/B tests. After every frame the player's books must balance.
/// </summary>
internal sealed class RandomPlayer : IDisposable
{
    /// <summary>
    /// Keys are drawn by index, so a new or moved entry changes what a given seed plays.
    /// </summary>
    private static readonly Key[] Keys = [Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];

    private static readonly Key[] Buttons =
    [
        Key.PadSouth, Key.PadEast, Key.PadWest, Key.PadNorth, Key.PadUp, Key.PadDown, Key.PadLeft, Key.PadRight, Key.PadStart, Key.PadBack,
        Key.RightTrigger,
    ];

    /// <summary>What each of them may say. Most tests have no variant B, so it gives these players the usual game.</summary>
    private static readonly Dictionary<string, string[]> RemoteValues = new()
    {
        ["rwUpgradeAb"] = ["RWUPGRADE_A", "RWUPGRADE_B", ""],
        ["tripleItAb"] = ["TRIPLEIT_A", "TRIPLEIT_B", ""],
        ["economyAb"] = ["ECONOMY_A", "ECONOMY_B"],
        ["energyAb"] = ["ENERGY_A", "ENERGY_B"],
        ["levelAb"] = ["LEVEL_A", "LEVEL_B"],
        ["spinnerAb"] = ["SPINNER_A", "SPINNER_B"],
        ["movementAb"] = ["MOVEMENT_A", "MOVEMENT_B"],
        ["railAb"] = ["RAIL_A", "RAIL_B"],
        ["idleChestCooldownMinutes"] = ["0.5", "15", "60"],
        ["rwAdDurationTime"] = ["60", "600"],
    };

    private readonly string data;
    private readonly Random random;
    /// <summary>
    /// It has the same seed as the player but its own sequence, so the maker's draws take no
    /// numbers from the player's.
    /// </summary>
    private readonly Random maker;
    private readonly List<string> deeds = [];
    private RunningGame game;
    private PlayerBooks books;
    /// <summary>
    /// Cleared before each frame in Run and set by the reports of purchases and adverts, so it
    /// speaks of the latest frame only.
    /// </summary>
    private bool hasTraded;

    /// <summary>A start takes some seconds.</summary>
    private int restartsLeft = 2;

    public RandomPlayer(string data, int level, int seed)
    {
        (this.data, random, maker) = (data, new Random(seed), new Random(seed));
        RunningGame.SavePlace(data, level);
        Start();
    }

    private static WhirlixController Whirlix => CurrentWhirlix.Instance.Controller!;

    private static bool IsLevelChanging => TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning;

    /// <summary>The player has let go, and a run is about to begin.</summary>
    private bool IsThrowing => game.World.FindFirst<WhirlixLauncherController>() is { IsThrowing: true };

    private bool IsAtLauncher =>
        GameEvents.IsIdleScreenFree && !IsThrowing && !Whirlix.HasLaunched && !IsLevelChanging && !TestGame.Service<UpgradeSales>().IsLocked;

    private PlayerInput Input => game.World.Get<PlayerInput>();

    /// <summary>
    /// Each read draws a new point, so Drag(Anywhere, Anywhere) gets two different ones. Draws of
    /// 0.25 and 0.5 on 1080 x 1920 pixels give (270, 960).
    /// </summary>
    private Vector2 Anywhere => game.World.Get<Screen>().Size * new Vector2(random.NextSingle(), random.NextSingle());

    public void Dispose() => game.Dispose();

    public void Play(int deedCount)
    {
        for (var i = 0; i < deedCount; i++)
        {
            ChooseAdverts();
            if (maker.Next(6) == 0)
                ChangeRemoteValues();

            // Nobody stays in the settings for long.
            if (GameEvents.CurrentPopup != ScreenType.None && random.Next(4) == 0)
                Press(Key.Escape, frames: 3);

            // 0 to 3 press a button, which makes four of nine deeds; only 7 reaches the default
            // and waits.
            switch (random.Next(9))
            {
                case < 4:
                    PressSomeButton();
                    break;
                case 8:
                    ClaimQuests();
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
                    game.Do(() => DebugTimeShift.ShiftTime(random.Next(5) == 0 ? TimeSpan.FromDays(1) : TimeSpan.FromMinutes(random.Next(30))));
                    Run(random.Next(300));
                    break;
            }

            if (random.Next(3) == 0)
                UseController();

            Run(random.Next(30));
        }
    }

    /// <summary>Escape and Enter are all that it takes.</summary>
    public void GoBackAndLaunch()
    {
        // Two Escapes, then an Enter, for what Escape alone can't leave. Each try runs at least 65
        // frames: 3 with the key down, 2 after it and 60 to settle.
        for (var tries = 0; !IsAtLauncher; tries++)
        {
            Assert.True(tries < 200,
                $"Stuck on {GameEvents.CurrentScreen}, {GameEvents.CurrentPopup}, {Whirlix.Phase} after: {string.Join(", ", deeds.TakeLast(10))}");
            Press(tries % 3 == 2 ? Key.Enter : Key.Escape, frames: 3);
            Run(60);
        }

        CheckCounters();
        CheckLevel();
        // A launch costs energy, so it is filled up first. Open must follow, because it takes the
        // new amount as what is due; the other way round, the books could call it a fault.
        game.Do(TestGame.Service<SpinnerEnergyManager>().RefillToFull);
        books.Open();
        Pull();
        game.RunUntil(static () => Whirlix.IsSpinning);
        // Open leaves this count alone, so zero means that each upgrade paid for with an advert
        // since the last start has also been delivered.
        Assert.Equal(0, books.Presents);
        Assert.Empty(game.Errors);
    }

    /// <summary>Once nothing flies any more, they show what the player owns.</summary>
    private void CheckCounters()
    {
        game.RunFrames(300);
        var wallet = TestGame.Service<CurrencyWallet>();
        // The currency stands in both texts so that a failure names the counter that is wrong.
        foreach (var counter in game.World.FindAll<CurrencyCounter>().FindAll(static counter => counter.Currency != RewardType.Wrench))
            Assert.Equal(
                $"{counter.Currency} {NumberFormatter.Format(wallet.Find(counter.Currency)!.Balance)}",
                $"{counter.Currency} {counter.Pill.Amount.Text}");
    }

    /// <summary>What stands there belongs together, and to the player's upgrades.</summary>
    private void CheckLevel()
    {
        var profiles = TestGame.Service<IUpgradeablePartsProfileProvider>();
        Assert.NotNull(game.World.Scenes.Find(TestGame.Service<ILevelTerrainRequestProvider>().GetCurrentTerrainRequest().AssetKey));
        Assert.Equal(TestGame.Service<IWhirlixStatsProvider>().GetCurrentStats()!.GetWinDistanceMeters(), Whirlix.WinDistanceMeters);
        // The shells must hold the very object that the provider gives, not merely an equal one.
        Assert.Same(profiles.GetSpinnerProfile(), UpgradeableShellVisuals.Find(game.World, UpgradeableDeviceKind.Spinner)!.Profile);
        Assert.Same(profiles.GetLauncherProfile(), UpgradeableShellVisuals.Find(game.World, UpgradeableDeviceKind.Launcher)!.Profile);
        var sales = TestGame.Service<UpgradeSales>();
        foreach (var card in game.World.FindAll<SpinnerUpgradeButton>().FindAll(card => !sales.IsComplete(card.Type)))
            Assert.Equal(RoundedNumberFormatter.Format(sales.PriceOf(card.Type)), card.Card.Price.Text);
    }

    [MemberNotNull(nameof(game), nameof(books))]
    private void Start()
    {
        File.WriteAllText(Path.Combine(data, "remote-values.json"), JsonSerializer.Serialize(ChooseRemoteValues()));
        game = new RunningGame(data);
        game.RunToIdle();
        // The books read the ends of the countdowns from Stopwatch, and enter 0 for those that it
        // doesn't know yet.
        game.RunUntil(static () => Stopwatch.IsInitialized);
        books = new PlayerBooks();
        BrenvicAPI.EventTracked += (name, _) => hasTraded |= name is "transComp" or "rwAdComp";
    }

    /// <param name="isKilled">It had no time to tidy up.</param>
    private void StartAgain(bool isKilled)
    {
        Note(isKilled ? "loses power" : "closes the window");
        // Asked before the end, because afterwards the field stands for the next game.
        Assert.Empty(game.Errors);
        restartsLeft--;
        if (isKilled)
            game.Kill();
        else
            game.Dispose();

        // Start replaces the books, so the old ones are kept for the comparison: 120 coins must
        // still be 120, while a running boost may have lost up to 60 seconds.
        var before = books;
        Start();
        Fail(books.CompareWith(before));
    }

    /// <summary>About half of them. What the file holds at a start, no server changes until the next.</summary>
    private Dictionary<string, string> ChooseRemoteValues() =>
        RemoteValues.Where(_ => maker.Next(2) == 0).ToDictionary(static entry => entry.Key, entry => entry.Value[maker.Next(entry.Value.Length)]);

    private void ChangeRemoteValues()
    {
        var values = ChooseRemoteValues();
        Note($"gets {string.Join(' ', values.Values)}");
        game.Do(() => BrenvicAPI.Remote.Apply(values));
        // New values may change what is due at once. If the chest's cooldown falls from 60 minutes
        // to 15 right after a claim, 3600 seconds are more than 900 + 60, and Close expects 900
        // from then on.
        Check();
    }

    private void ChooseAdverts()
    {
        switch (random.Next(8))
        {
            case 0:
                TestAdverts.RunOut();
                break;
            case 1:
                TestAdverts.CloseEarly();
                break;
            case 2:
                TestAdverts.Play(AdvertMoment.DisplayFailed);
                break;
            case 3:
                // Here the reward comes only after the advert has closed.
                TestAdverts.Play(AdvertMoment.Displayed, AdvertMoment.Paid, AdvertMoment.Hidden, AdvertMoment.Rewarded);
                break;
            // Run answers an advert that is showing with a restart, so no new one is held once the
            // restarts are used up. The 4 then pays like 5 to 7.
            case 4 when restartsLeft > 0:
                TestAdverts.Hold();
                break;
            default:
                TestAdverts.Pay();
                break;
        }
    }

    /// <summary>The player leaves during an advert, before or after the reward is earned.</summary>
    private void LeaveDuringAdvert()
    {
        game.Adverts.Report(AdvertMoment.Displayed);
        if (random.Next(3) > 0)
            game.Adverts.Report(AdvertMoment.Rewarded);

        // The game gets one frame to act on the reports before the books are compared. Run would
        // find the advert still showing and come back here.
        game.RunFrames(1);
        Check();
        StartAgain(isKilled: random.Next(2) == 0);
    }

    private void PressSomeButton()
    {
        var buttons = game.World.FindAll<Button>().FindAll(button => button.IsUsable && IsInView(button));
        if (buttons.Count == 0)
            return;

        var button = buttons[random.Next(buttons.Count)];
        Note($"presses {button.Object.Name}");
        Drag(PlaceOf(button), PlaceOf(button), random.Next(1, 5));
    }

    /// <summary>All of the day are done at once, and the player wants what they bring.</summary>
    private void ClaimQuests()
    {
        Note("has done all quests");
        game.Do(TestGame.Service<SpinnerQuestManager>().CompleteAvailableQuests);
        for (var i = random.Next(20); i > 0; i--)
        {
            if (IsAtLauncher)
                game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.QuestList));

            Run(20);
            PressSomeButton();
        }
    }

    /// <summary>
    /// What lies on top at the button's centre must be the button or something inside it, such as
    /// its label. A button beneath a popup is left out.
    /// </summary>
    private bool IsInView(Button button) =>
        game.World.Get<UserInterface>().TopmostAt(PlaceOf(button))?.Transform is { } seen
            && (seen == button.Transform || seen.IsBelow(button.Transform));

    private Vector2 PlaceOf(Button button) => game.World.Get<UserInterface>().Space.ToPixels(button.Rect.WorldCenter);

    private void Pull()
    {
        Note("pulls");
        // On 1080 x 1920 pixels this goes from (540, 768) to (540, 548). The length is in pixels
        // and doesn't grow with the screen.
        var sled = game.World.Get<Screen>().Size * new Vector2(0.5f, 0.4f);
        Drag(sled, sled - new Vector2(0, 220), 30);
    }

    private void Drag(Vector2 from, Vector2 to, int frames)
    {
        // Input is looked up for each event, since a Run in between may have started another game,
        // which then gets the rest of the gesture. The pointer jumps to its goal in one move and
        // stays there for the given frames.
        Input.Send(InputEvent.Press(from));
        Run(2);
        Input.Send(InputEvent.Move(to));
        Run(frames);
        Input.Send(InputEvent.Release());
        Run(2);
    }

    private void Press(Key key, int frames)
    {
        Note($"presses {key}");
        Input.Send(InputEvent.Key(key, down: true));
        Run(frames);
        Input.Send(InputEvent.Key(key, down: false));
        Run(2);
    }

    /// <summary>It comes and goes, also while it is pushed or pressed.</summary>
    private void UseController()
    {
        Input.Send(InputEvent.Controller((ControllerKind)random.Next(3)));
        Input.Send(InputEvent.Stick(random.Next(2) == 0 ? -Vector2.UnitY : new Vector2(random.NextSingle(), random.NextSingle())));
        Press(Buttons[random.Next(Buttons.Length)], random.Next(1, 40));
        // Half the time the stick is let go; otherwise the controller vanishes while it is still
        // pushed.
        Input.Send(random.Next(2) == 0 ? InputEvent.Stick(default) : InputEvent.Controller(ControllerKind.None));
    }

    private void Note(string deed) => deeds.Add($"{deed} on {GameEvents.CurrentScreen}/{GameEvents.CurrentPopup}/{Whirlix.Phase}");

    private void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            hasTraded = false;
            game.RunFrames(1);
            if (IsLevelChanging)
                Thread.Sleep(1);

            Check();
            // The books have just been checked, so a restart compares with a state that was in
            // order. The remaining frames are played in the new game.
            if (game.Adverts.IsShowing)
                LeaveDuringAdvert();
            else if (hasTraded && restartsLeft > 0 && random.Next(8) == 0)
                StartAgain(isKilled: random.Next(2) == 0);
        }
    }

    /// <summary>
    /// Close forgives one missing segment of energy only during a throw: 4 instead of 5 is a fault
    /// at any other time.
    /// </summary>
    private void Check() => Fail(books.Close(IsThrowing));

    private void Fail(string? fault)
    {
        if (fault is not null)
            Assert.Fail($"{fault} after: {string.Join(", ", deeds.TakeLast(10))}");
    }
}
