using Engine.Content;
using Engine.Effects;
using Game.World.LandShape;
using Kestrun.Whirlix;
using QL.Haptic;
using QL.Sound;

namespace Game.World;

/// <summary>
/// Marks how far runs have come. A blue flag shows where the last one ended, until the next begins. The golden one of the longest
/// run stays, with a curtain across the course to race towards.
/// </summary>
public sealed class WhirlixRunDistanceFlagSpawner(CourseLand land) : Component, IFrameUpdate
{
    private const int RecordStars = 30;

    /// <summary>Metres from the flag, whose cloth would else wave through it.</summary>
    private const float CurtainBehind = 0.6f;

    /// <summary>Metres before the record that its flag may stand at most.</summary>
    private const float NearRecord = 10;

    private DistanceFlag record = null!;
    private DistanceFlag runStop = null!;
    private FlagDistanceCurtain curtain = null!;
    private ParticleSystem coins = null!;
    private ParticleSystem stars = null!;
    private FlagPlacementProbes places = null!;
    private CoinHandlingSO coinHandling = null!;
    private RunFlagSettings settings = null!;

    [Inject]
    public IMaxDistanceFlagStore? Store { get; set; }

    [Inject]
    public IMaxDistanceTracker? Distance { get; set; }

    /// <summary>Where the flag of the run that has just ended stands; null until then, and after a win.</summary>
    public Vector3? LastPlanted { get; private set; }

    /// <summary>The record falls at its curtain, not at the end of the run.</summary>
    public void FrameUpdate()
    {
        if (curtain.Z is not { } z || CurrentWhirlix.Instance.Controller is not { IsSpinning: true } whirlix || whirlix.Transform.Position.Z < z)
            return;

        curtain.Open(whirlix.Center);
        stars.EmitAt(whirlix.Center, RecordStars);
        SoundService.Play(SoundPresetId.PowerUp);
        HapticService.PlayPreset(HapticPresetId.UpgradeMilestoneMedium);
    }

    public void PlantRunFlags(RunResult run)
    {
        if (run.HasWon)
            return;

        var place = places.Find(run);
        LastPlanted = place;
        (run.IsNewBestDistance ? record : runStop).Plant(place, Facing(place, towards: run.EndPosition.X), () => BlastCoins(place, run.Distance));
        if (!run.IsNewBestDistance)
            return;

        HangCurtain(place);
        curtain.FadeIn(0.6f);
        stars.EmitAt(place + Vector3.UnitY, RecordStars);
        Store?.SaveFlagPosition(place);
    }

    public void HideRunStopFlag()
    {
        runStop.Hide();
        coins.Stop(clear: true);
        stars.Clear();
        LastPlanted = null;
    }

    public void ClearAllFlags()
    {
        HideRunStopFlag();
        RemoveRecordFlag();
        Store?.DeleteSavedFlag();
    }

    protected override void OnCreated()
    {
        settings = World.Settings<RunFlagSettings>();
        (record, runStop) = (new DistanceFlag(Transform, settings), new DistanceFlag(Transform, settings));
        curtain = new SceneObject("FlagDistanceCurtain", Transform).Add(new FlagDistanceCurtain(land, "curtain"));
        (coins, stars) = (FlagEffects.AddCoins(Transform), FlagEffects.AddStars(Transform));
        places = new FlagPlacementProbes(World, land, settings);
        coinHandling = World.Settings<CoinHandlingSO>();
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += PlantRunFlags;
        CurrentWhirlix.Instance.RunReset += OnRunReset;
        GameEvents.ReloadLevelData += RestoreRecordFlag;
        GameEvents.IdleSceneReady += RestoreRecordFlag;
        GameEvents.SaveDataCleared += ClearAllFlags;
        World.Find<SettingsStore>()?.Changed += Refresh;
        Paint();
        RestoreRecordFlag();
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= PlantRunFlags;
        CurrentWhirlix.Instance.RunReset -= OnRunReset;
        GameEvents.ReloadLevelData -= RestoreRecordFlag;
        GameEvents.IdleSceneReady -= RestoreRecordFlag;
        GameEvents.SaveDataCleared -= ClearAllFlags;
        World.Find<SettingsStore>()?.Changed -= Refresh;
    }

    private void Paint()
    {
        record.Paint(settings.MaxDistanceRecordFlagColor);
        runStop.Paint(settings.RunStopFlagColor);
    }

    /// <summary>Shows new settings. A curtain that was opened in this run stays open.</summary>
    private void Refresh()
    {
        Paint();
        record.Refresh();
        runStop.Refresh();
        if (record.Place is { } place && (curtain.Z is not null || CurrentWhirlix.Instance.Phase != WhirlixPhase.Spinning))
            HangCurtain(place);
    }

    private void OnRunReset()
    {
        HideRunStopFlag();
        RestoreRecordFlag();
    }

    private void RestoreRecordFlag()
    {
        if (FindRecord() is not { } place)
        {
            RemoveRecordFlag();
        }
        else if (record.Place != place || curtain.Z != CurtainOf(place))
        {
            record.Stand(place, Facing(place, towards: land.Line.At(place.Z).X));
            HangCurtain(place);
        }
    }

    /// <summary>
    /// A record whose flag was lost gets one beside the road again, and so does one that was reached on a rail which then led back. In a new
    /// version of the game the land may lie higher or lower, and the finish nearer than the longest run.
    /// </summary>
    private Vector3? FindRecord()
    {
        var (best, whirlix) = (Distance?.BestDistance ?? 0, CurrentWhirlix.Instance.Controller);
        if (whirlix is { WinDistanceMeters: > 0 and var goal } && best >= goal)
            return null;

        var end = land.Chasms.Before(FinishLine.StartOf(World) + best);
        if (Store?.TryGetFlagPosition(out var saved) == true && saved.Z > end - NearRecord)
        {
            var place = saved with { Z = land.Chasms.Before(saved.Z) };
            return place with { Y = land.Surface(place.X, place.Z) };
        }

        if (best <= 0 || whirlix is null)
            return null;

        return land.PoseAt(end, land.Line.At(end).HalfWidth + FlagPlacementProbes.FromRoad).Position;
    }

    private void HangCurtain(Vector3 flag)
    {
        if (CurtainOf(flag) is { } z)
            curtain.HangAt(z);
        else
            curtain.TakeDown();
    }

    /// <summary>
    /// Whoever gets through it has a new record, which takes another whole metre, also where the flag stands before the end of the longest
    /// run. Null from the finish on, which has a curtain of its own, and where settings want none.
    /// </summary>
    private float? CurtainOf(Vector3 flag)
    {
        if (!settings.EnableDistanceCurtain)
            return null;

        var start = FinishLine.StartOf(World);
        // Whoever falls into a chasm comes no further than its edge.
        var z = land.Chasms.Behind(MathF.Max(flag.Z + CurtainBehind, start + (Distance?.BestDistance ?? 0) + 1));
        return CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var goal } && z >= start + goal ? null : z;
    }

    private void RemoveRecordFlag()
    {
        record.Hide();
        curtain.TakeDown();
    }

    /// <param name="towards">The cloth hangs over to there: to the whirlix that has stopped, later to the road.</param>
    private Quaternion Facing(Vector3 place, float towards) =>
        Rotations.Look(land.Line.DirectionAt(place.Z).Planar() * (place.X < towards ? 1 : -1));

    private void BlastCoins(Vector3 place, float distance)
    {
        coins.Transform.Position = place;
        coins.Duration = coinHandling.PlantCompleteParticleDuration;
        coins.RateOverTime = coinHandling.RateFor(distance, CurrentWhirlix.Instance.Controller?.WinDistanceMeters ?? 0);
        coins.Play();
        SoundService.Play(SoundPresetId.FinishCoinBlast);
    }
}
