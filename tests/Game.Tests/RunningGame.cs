using System.Globalization;
using System.Numerics;
using Engine.Physics;
using Engine.Platform;
using Engine.Preferences;
using Game.World;
using Kestrun.Whirlix;
using UI.Screens.Rewards;

namespace Game.Tests;

/// <summary>The whole game from its start, for what needs a level or a run.</summary>
internal sealed class RunningGame : TestGame
{
    public RunningGame(string? dataFolder = null, int? level = null, bool selfPlay = false, string? pilot = null)
        : base(new HostOptions { DataFolder = dataFolder, FixedFrame = true, Level = level, SelfPlay = selfPlay, Pilot = pilot }) => Host.Start();

    public bool IsIdle => Host.HasBeenIdle;

    /// <summary>Lets the player go on from a level.</summary>
    public static void SavePlace(string dataFolder, int level)
    {
        using var saved = new PreferenceStore(Path.Combine(dataFolder, "preferences.json"));
        foreach (var key in (ReadOnlySpan<string>)["SpinnerFunnelLevelId", "LevelAbFunnelSlotId", "CurrentLevelID", "IdleVisualLevel"])
            saved.SetString(key, level.ToString(CultureInfo.InvariantCulture));
    }

    public void RunToIdle() => RunUntil(() => IsIdle);

    /// <summary>Pulls the launcher back and lets it go.</summary>
    public void Pull(float pixels = 200) => Drag(World.Get<Screen>().Size / 2, new Vector2(0, -pixels), frames: 30);

    /// <summary>Carries the running whirlix over the finish.</summary>
    public void Win()
    {
        var whirlix = CurrentWhirlix.Instance.Controller!;
        var gate = World.FindFirst<LevelCourse>()!.Land.PoseAt(whirlix.RunStartZ + whirlix.WinDistanceMeters, 0).Position;
        whirlix.Object.Require<RigidBody>().Position = gate + new Vector3(0, 0.3f, 2);
        RunUntil(() => whirlix.Phase == WhirlixPhase.Win);
    }

    /// <summary>Waits for the result of a run and presses its button.</summary>
    public void GoOn()
    {
        RunUntil(() => World.FindFirst<RewardRevealContinueActionView>()?.IsInteractable == true);
        Tap(World.FindFirst<RewardRevealContinueActionView>()!);
    }
}
