using Engine.Preferences;
using Game.Core;
using OstrandSDK;
using QuarletSDK.ParameterSystem;
using SpinnerEnergySystem;
using SpinnerEnergySystem.Configs;
using SpinnerEnergySystem.EnergyAb;

namespace Game.Tests.Energy;

/// <summary>A player's energy without a game around it. Tests move its clock.</summary>
internal sealed class TestEnergy : IDisposable
{
    private static readonly DateTime Morning = new(2030, 5, 6, 8, 0, 0, DateTimeKind.Utc);

    private readonly PreferenceStore preferences = new();
    private GameWorld world = null!;

    /// <param name="level">The highest that the player has reached.</param>
    public TestEnergy(int level = 2)
    {
        GameEvents.Reset();
        Level.Value = level;
        SaveStore.Use(preferences);
        Ostrand.Start(new ServerClock(Morning), preferences);
        Start();
    }

    public IntParameter Level { get; } = new(1);

    /// <summary>Those of the settings, until a test changes them as the maker's server would.</summary>
    public Rules Variant { get; } = new();

    /// <summary>Those of the next start.</summary>
    public SpinnerEnergySystemConfig Settings { get; set; } = new();

    public SpinnerEnergyManager Manager { get; private set; } = null!;

    /// <summary>Energy, and whole seconds to the next; 0 when none is missing.</summary>
    public (int Count, int Seconds) Now => (Manager.CurrentSegments, (int)Math.Round(Manager.TimeToNext?.TotalSeconds ?? 0));

    /// <summary>Lets time pass at once, and the game notice it.</summary>
    public TestEnergy Wait(double seconds)
    {
        Sleep(seconds);
        Run();
        return this;
    }

    /// <summary>The machine sleeps, and the game with it.</summary>
    public static void Sleep(double seconds) => Ostrand.Add(TimeSpan.FromSeconds(seconds));

    public TestEnergy Launch(int times = 1)
    {
        for (var i = 0; i < times; i++)
            Assert.True(Manager.TryConsumeLaunch());

        return this;
    }

    /// <summary>Ends the game without a chance to save anything, and starts it after a while.</summary>
    public TestEnergy Restart(double secondsLater = 0)
    {
        End();
        Sleep(secondsLater);
        Start();
        return this;
    }

    public void Write(string record) => preferences.SetString("EnergyData_v2", record);

    public void Dispose()
    {
        End();
        GameEvents.Reset();
    }

    private void Run()
    {
        for (var i = 0; i < 110; i++)
            world.Frame(0.01);
    }

    private void Start()
    {
        world = new GameWorld();
        world.Clock.IsFixedFrame = true;
        world.Run(() => Manager = new SpinnerEnergyManager(world, Settings, Variant, Level));
        Run();
    }

    private void End()
    {
        Manager.Dispose();
        world.Dispose();
    }

    internal sealed class Rules : IEnergyAbVariantResolver
    {
        public int MaxSegments { get; set; } = 30;

        public TimeSpan RegenDuration { get; set; } = TimeSpan.FromMinutes(15);

        public int ActivationLevel { get; set; } = 2;

        public string VariantKey => "";

        public bool IsActivationLevelReached(int level) => level >= ActivationLevel;
    }
}
