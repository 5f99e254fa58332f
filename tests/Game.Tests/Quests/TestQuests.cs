using Boosters;
using Engine.Preferences;
using Game.Core;
using Game.Tests.Economy;
using Game.Tests.Whirlix;
using OstrandSDK;
using QuarletSDK.ParameterSystem;
using QuestSystem;

namespace Game.Tests.Quests;

/// <summary>The quests of a player without a game around them. Tests move the clock and write the database.</summary>
internal sealed class TestQuests : IDisposable
{
    public static readonly DateTime Morning = new(2030, 5, 6, 8, 0, 0, DateTimeKind.Utc);

    private readonly PreferenceStore preferences = new();
    private GameWorld world = null!;

    public TestQuests(params SpinnerQuestData[] quests)
    {
        GameEvents.Reset();
        SaveStore.Use(preferences);
        Ostrand.Start(new ServerClock(Morning), preferences);
        Database = new SpinnerQuestDatabaseSO
        {
            QuestGroups = GroupOf(quests),
            GroupSettings = new Dictionary<int, SpinnerQuestGroupSettings> { [0] = new() { RewardAmount = 100, Multiplier = 1.5 } },
            OffersAdvertQuestsToAll = false,
        };
        Start();
    }

    public SpinnerQuestDatabaseSO Database { get; set; }

    /// <summary>On the player's level, for each of the three.</summary>
    public int UpgradesLeft { get; set; } = 9;

    public IntParameter Level { get; } = new(1);

    /// <summary>Triples coins while it is active.</summary>
    public TestBoost Boost { get; } = new();

    public TimedBoostsSO Boosts { get; set; } = new();

    public SpinnerQuestProgressService Progress { get; private set; } = null!;

    public QuestDay Day { get; private set; } = null!;

    public SpinnerQuestManager Manager { get; private set; } = null!;

    /// <summary>Id, target and progress of each, and an exclamation mark when it can be claimed, a tick when it was.</summary>
    public string State => string.Join(", ", Manager.Active.Select(static quest =>
        $"{quest.Id}: {quest.Progress:0.#}/{quest.TargetValue:0.#}{(quest.CanClaim ? "!" : quest.IsClaimed ? "✓" : "")}"));

    public static Dictionary<int, IReadOnlyList<SpinnerQuestData>> GroupOf(params IReadOnlyList<SpinnerQuestData> quests) => new() { [0] = quests };

    public void Wait(TimeSpan time)
    {
        Ostrand.Add(time);
        Run();
    }

    /// <summary>Ends the game, and starts it after a while.</summary>
    public void Restart(TimeSpan later = default)
    {
        End();
        Ostrand.Add(later);
        Start();
    }

    /// <summary>Starts the game anew with another text in its place.</summary>
    public void Damage(string key, string record)
    {
        End();
        preferences.SetString(key, record);
        Start();
    }

    /// <summary>Does what the quest asks for and claims it.</summary>
    public void Complete(Quest quest)
    {
        quest.ReachTarget();
        Manager.Complete(quest);
    }

    public void Dispose()
    {
        End();
        GameEvents.Reset();
    }

    private void Run()
    {
        for (var i = 0; i < 3; i++)
            world.Frame(0.01);
    }

    private void Start()
    {
        world = new GameWorld();
        var isLoaded = new BoolParameter();
        world.Run(() =>
        {
            Progress = new SpinnerQuestProgressService(Database, Level);
            var chances = new QuestChances(Database, Boosts, _ => UpgradesLeft, Boost, Progress);
            Day = new QuestDay(world, Database, Progress, chances, isLoaded);
            Manager = new SpinnerQuestManager(Day, Database, Progress, chances, TestCourse.Settings, new IntParameter());
        });
        Run();
        // Nobody knows yet how far the player is, and so what a day could ask for.
        Assert.Empty(Manager.Active);
        isLoaded.Value = true;
        Run();
    }

    private void End()
    {
        Manager.Dispose();
        Day.Dispose();
        Progress.Dispose();
        world.Dispose();
    }
}
