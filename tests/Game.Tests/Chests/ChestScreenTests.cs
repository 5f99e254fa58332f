/*
 * Checks the chest screen for when it pays, what it shows and how it is left, using the game's
 * screens and a preferences file in a folder of the test. Each test starts on the idle screen with
 * no coins and a chest that is ready. The first press opens the lid, which pays the coins and
 * restarts the countdown at once; counting, flying and claiming afterwards only show them. Quests
 * ask for chests of their own through the session bridge, and their answers are gathered in a
 * list.
 */
using Engine.Input;
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using Game.Services;
using Game.Tests.Audio;
using Game.UI;
using QL.Sound;
using SpinnerChest;
using SpinnerChest.Idle;
using Tickwell;
using UI.Screens.IdleScreen;

namespace Game.Tests.Chests;

public sealed class ChestScreenTests : IDisposable
{
    private readonly TestFolder data = new();
    /// <summary>
    /// What each quest was told in the end, in the order of the answers: true if its chest was
    /// opened.
    /// </summary>
    private readonly List<bool> answers = [];
    private readonly double coins;
    /// <summary>
    /// Not readonly, because a test that kills the game goes on with a second one on the same
    /// folder.
    /// </summary>
    private TestScreens game;

    public ChestScreenTests()
    {
        // The countdown has ended long ago, while the game was closed.
        File.WriteAllText(Saved, """
            { "Quarlet-Stopwatch": "{\"IdleChestReward\": {\"Identifier\": \"IdleChestReward\", \"CreationDate\": 0, \"EndDate\": 1}}" }
            """);
        // Like the preferences, this must be on the disk before the game starts.
        data.Write("remote-values.json", """{ "idleChestCooldownMinutes": "15" }""");
        game = Start();
        coins = TestGame.Service<IRewardScaler>().IdleChestMoneyAmount;
    }

    private static IdleChestCooldownTimer Timer => TestGame.Service<IdleChestCooldownTimer>();

    private static ISpinnerIdleChestSessionBridge Quests => TestGame.Service<ISpinnerIdleChestSessionBridge>();

    private string Saved => data.PathOf("preferences.json");

    /// <summary>What the player has, and whether there is more to get.</summary>
    private static (double Coins, bool IsChestReady) State => (GameEvents.GetMoney!(), Timer.IsReady);

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    /// <summary>
    /// Without a press the chest still waits and nothing is paid. After one press it is paid,
    /// however far the show has come, and a second press changes nothing about that.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(1, 0, false)]
    [InlineData(1, 0.5, false)]
    [InlineData(1, 1.5, false)]
    [InlineData(1, 2.5, false)]
    [InlineData(2, 0.5, false)]
    public void Whenever_the_game_is_killed_a_chest_has_paid_once_or_waits(int presses, double seconds, bool isReady)
    {
        OpenChest();
        for (var press = 0; press < presses; press++)
        {
            // The second press comes 2.5 seconds after the first.
            game.RunFrames(press == 0 ? 10 : 150);
            game.Press(Key.Space);
        }

        game.RunFrames(Frames(seconds));
        var expected = (isReady ? 0 : coins, isReady);
        Assert.Equal(expected, State);
        game.World.Get<PreferenceStore>().Flush();
        // Whatever the game saves while it is disposed of must not count, as a killed game has no
        // such chance. So the file is kept as it is now and put back afterwards.
        var saved = File.ReadAllText(Saved);
        game.Dispose();
        File.WriteAllText(Saved, saved);

        game = Start();

        Assert.Equal(expected, State);
        // The countdown goes on from where it was before the restart, so a little less than 15
        // minutes may be left.
        Assert.InRange(Timer.Remaining.TotalMinutes, isReady ? 0 : 14.9, isReady ? 0 : 15);
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(15.1)));
        Assert.True(Timer.IsReady);
    }

    [Fact]
    public void Coins_and_countdown_reach_the_disk_together()
    {
        bool? isSavedInPart = null;
        // The event is raised in the midst of the claim. A flush from another thread must not get
        // done within 100 ms, or the disk could hold the coins without the new countdown. If the
        // event never came, the value would stay null, which fails the assertion, too.
        GameEvents.ChestClaimed += _ => isSavedInPart = Task.Run(game.World.Get<PreferenceStore>().Flush).Wait(100);
        OpenChest();

        game.Press(Key.Space);

        Assert.False(isSavedInPart);
    }

    [Fact]
    public void While_an_upgrade_is_shown_the_chest_waits()
    {
        var button = game.World.FindFirst<IdleChestButtonPresenter>(includeInactive: true)!.Button.Rect;
        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(true));
        game.Tap(button);
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);

        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(false));
        game.RunFrames(30);
        game.Tap(button);
        Assert.Equal(ScreenType.Chest, GameEvents.CurrentScreen);
    }

    [Fact]
    public void Whoever_changes_their_mind_finds_the_chest_still_there()
    {
        OpenChest();
        game.RunFrames(10);
        game.Press(Key.Escape);

        Assert.Equal((ScreenType.Idle, (0, true)), (GameEvents.CurrentScreen, State));
        // The way back is closed once the lid opens.
        OpenChest();
        game.Press(Key.Enter);
        game.Press(Key.Escape);
        // Enter has opened the lid as the space bar does. The coins are paid, and Escape no longer
        // leads away.
        Assert.Equal((ScreenType.Chest, (coins, false)), (GameEvents.CurrentScreen, State));
    }

    [Fact]
    public void Only_the_free_chest_can_wait_for_the_next_level_and_only_once_coins_buy_nothing_on_this_one()
    {
        Assert.False(OpenChest().CanWait.Object.IsActive);
        var sales = TestGame.Service<UpgradeSales>();
        foreach (var upgrade in Enum.GetValues<ThreeButtonUpgradeType>())
        {
            // Buys everything there is without coins, so that no upgrade is left to spend them on.
            while (!sales.IsComplete(upgrade))
                game.Do(() => sales.Give(upgrade));
        }

        Assert.True(OpenChest().CanWait.Object.IsActive);
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        // The upgrades are still complete, so only the kind of chest can make the difference now.
        Ask(static () => { });
        Assert.False(game.World.FindFirst<SpinnerIdleChestScreenController>()!.Hud.CanWait.Object.IsActive);
    }

    [Fact]
    public void Hasty_players_see_all_of_their_coins_at_once_and_get_them_once()
    {
        var hud = OpenChest();
        game.Press(Key.Space);
        game.Press(Key.Space);
        // The lid is still shut.
        Assert.Equal(0, hud.Amount.Value);
        // The second press has cut the counting short. Without it, the coins would still be
        // counted after 1.5 seconds, as the test of the sounds shows.
        game.RunFrames(Frames(0.3));
        Assert.Equal(coins, hud.Amount.Value);
        game.RunUntil(() => hud.Claim.IsInteractable);
        game.Press(Key.Space);
        game.Press(Key.Space);

        Assert.Equal((ScreenType.Idle, (coins, false)), (GameEvents.CurrentScreen, State));
        // They fly on, and the counter of the idle screen waits for them.
        var counter = game.World.FindFirst<IdleScreenController>()!.Balances.Coins.Amount;
        // The balance has the coins already, only the text lags behind.
        Assert.Equal("0", counter.Text);
        game.RunFrames(Frames(2));
        Assert.Equal(NumberFormatter.Format(coins), counter.Text);
    }

    [Fact]
    public void Whoever_leaves_while_the_coins_are_counted_hears_no_more_of_them()
    {
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        OpenChest();
        game.Press(Key.Space);
        game.RunFrames(Frames(1.5));
        // Shows that the sound had begun, without which its absence below would prove nothing.
        Assert.Contains(SoundPresetId.LevelEndMoney, sounds.Loops);

        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(2);

        Assert.DoesNotContain(SoundPresetId.LevelEndMoney, sounds.Loops);
    }

    [Fact]
    public void The_chest_calls_once_when_its_countdown_ends_before_the_players_eyes()
    {
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        game.RunFrames(2);
        game.Do(Timer.Restart);
        game.RunFrames(2);
        // A chest that was ready from the start makes no sound, and neither does a new countdown.
        Assert.Empty(sounds.Played);

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(15.1)));
        // A whole second leaves room for a second call, which the exact list below would reveal.
        game.RunFrames(60);

        Assert.Equal([SoundPresetId.ChestReady], sounds.Played.Select(static sound => sound.Preset));
    }

    [Fact]
    public void A_running_boost_triples_the_coins_before_the_players_eyes()
    {
        TestGame.Service<IAutoCoinX3Service>().Activate(TimeSpan.FromHours(1));
        var hud = OpenChest();
        game.Press(Key.Space);
        // The balance is tripled as the lid opens. The screen first counts to the plain amount and
        // triples it only afterwards.
        Assert.Equal(3 * coins, State.Coins);

        game.RunUntil(() => hud.Claim.IsInteractable);
        Assert.Equal(coins, hud.Amount.Value);
        game.RunFrames(Frames(1.8));
        Assert.Equal(3 * coins, hud.Amount.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_advert_triples_the_coins_of_a_chest_also_for_players_who_have_left(bool hasLeft)
    {
        var hud = OpenChest();
        game.Press(Key.Space);
        game.RunUntil(() => hud.Claim.IsInteractable);
        // The advert stays on until its result is set, so the test decides what happens meanwhile.
        var advert = TestAdverts.Hold();
        // A tap that comes too soon for the offer to be read doesn't count.
        game.RunFrames(Frames(0.6));
        game.Tap(hud.TripleIt.Offers[0].Button);
        // Nobody can claim while the advert is on.
        Assert.False(hud.Claim.IsInteractable);

        if (hasLeft)
            game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));

        advert.SetResult(true);
        game.RunFrames(Frames(3));

        // The reward doesn't depend on the screen. Only what is shown does: for players who have
        // left, the amount stays at the plain coins.
        Assert.Equal(3 * coins, State.Coins);
        Assert.Equal(!hasLeft, hud.Claim.IsInteractable);
        Assert.Equal(hasLeft ? coins : 3 * coins, hud.Amount.Value);
    }

    [Fact]
    public void Without_a_chest_the_screen_leads_back()
    {
        game.Do(Timer.Restart);
        // The click comes in the same call as the opening, before the test lets any frame pass.
        game.Do(() =>
        {
            GameEvents.OpenScreen.Raise(ScreenType.Chest);
            game.World.FindFirst<SpinnerIdleChestScreenController>()!.Hud.Everywhere.Click();
        });
        game.RunFrames(2);

        Assert.Equal((ScreenType.Idle, (0, false)), (GameEvents.CurrentScreen, State));
    }

    /// <summary>
    /// An unopened chest pays nothing and answers false. An opened one answers true, whether the
    /// idle screen comes next or the chest screen is opened again.
    /// </summary>
    [Theory]
    [InlineData(false, ScreenType.Idle)]
    [InlineData(true, ScreenType.Idle)]
    [InlineData(true, ScreenType.Chest)]
    public void A_quest_is_paid_once_its_chest_opens(bool isOpened, ScreenType next)
    {
        var kept = 0;
        Ask(() => kept++);
        Ask(() => kept++);
        // The second quest is refused at once, because the first still waits for its chest.
        Assert.Equal([false], answers);
        game.RunFrames(10);
        if (isOpened)
            game.Press(Key.Space);

        // The quest is told to keep its payment as the lid opens, before its wait is over: the
        // only answer so far is that of the refused one.
        Assert.Equal((isOpened ? 1 : 0, 1), (kept, answers.Count));
        // Without a claim, as when the next level comes.
        game.Do(() => GameEvents.OpenScreen.Raise(next));
        game.RunFrames(1);

        Assert.Equal([false, isOpened], answers);
        Assert.Equal((isOpened, false), (State.Coins > 0, Quests.IsRequestActive));
    }

    [Fact]
    public void A_quest_that_is_called_off_takes_its_chest_away()
    {
        using var cancellation = new CancellationTokenSource();
        Ask(() => { }, cancellation.Token);
        game.Do(cancellation.Cancel);
        game.RunFrames(1);

        // Calling it off gives a plain false. An exception would have left the list empty.
        Assert.Equal([false], answers);
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);
    }

    /// <summary>
    /// Starts a quest without waiting for its end, since the test itself must play on. The answer
    /// joins the list whenever it comes, and one frame is enough for the chest to open or the quest
    /// to be refused.
    /// </summary>
    private void Ask(Action keepPaid, CancellationToken cancellation = default)
    {
        game.Do(() => Wait().Forget("A quest"));
        game.RunFrames(1);

        async Task Wait() => answers.Add(await Quests.OpenQuestRewardAsync(keepPaid, cancellation));
    }

    /// <summary>
    /// At 60 frames a second, with parts of a frame cut off: 1.5 seconds are 90 frames.
    /// </summary>
    private static int Frames(double seconds) => (int)(seconds * 60);

    private TestScreens Start()
    {
        var started = new TestScreens(data);
        // The countdown of the chest runs on the stopwatch, so this must be ready before a screen
        // or a test looks at it.
        started.RunUntil(() => Stopwatch.IsInitialized);
        started.Open<IdleScreenController>(ScreenType.Idle);
        return started;
    }

    private ChestHud OpenChest() => game.Open<SpinnerIdleChestScreenController>(ScreenType.Chest).Hud;
}
