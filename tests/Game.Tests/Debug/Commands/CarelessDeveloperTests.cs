using BrenvicV3;
using Engine.Input;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Debug.Commands;

/// <summary>Presses whatever the debug console offers, at any time. <c>DEVELOPERS=50 ./test -class "*CarelessDeveloperTests"</c> sends more.</summary>
[Collection("Static game state")]
public sealed class CarelessDeveloperTests : IDisposable
{
    /// <summary>They end the game, as they shall.</summary>
    private static readonly string[] Endings = ["EnableProductionEnvironment", "EnableSandboxEnvironment"];

    private readonly string data = Directory.CreateTempSubdirectory().FullName;

    public static IEnumerable<TheoryDataRow<int>> Developers =>
        Enumerable.Range(1, int.Parse(System.Environment.GetEnvironmentVariable("DEVELOPERS") ?? "1", System.Globalization.CultureInfo.InvariantCulture))
            .Select(static seed => new TheoryDataRow<int>(seed));

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory]
    [MemberData(nameof(Developers))]
    public void Whatever_is_pressed_the_game_goes_on(int seed)
    {
        var (random, pressed) = (new Random(seed), new List<string>());
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        for (var i = 0; i < 100; i++)
        {
            var methods = BrenvicAPI.Debug!.Methods.Where(static method => !Endings.Contains(method.Name)).ToList();
            var method = methods[random.Next(methods.Count)];
            pressed.Add(method.Name);
            game.Do(method.Run);
            game.RunFrames(random.Next(40));
            if (random.Next(4) == 0)
                game.Pull();

            Assert.True(game.Errors.Count == 0, $"{game.Errors.FirstOrDefault()} after: {string.Join(", ", pressed.TakeLast(10))}");
        }

        var spins = 0;
        for (; spins < 60 && !CurrentWhirlix.Instance.Phase.IsMoving(); spins++)
        {
            game.Press(spins % 3 == 2 ? Key.Enter : Key.Escape);
            game.RunFrames(60);
            Thread.Sleep(20);
            if (GameEvents.IsIdleScreenFree)
                game.Pull();
        }

        Assert.True(spins < 60, $"No run begins on {GameEvents.CurrentScreen}, {GameEvents.CurrentPopup} after: {string.Join(", ", pressed.TakeLast(10))}");
        Assert.Empty(game.Errors);
    }
}
