using Engine.Content;
using Engine.Motion;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>What marks the ends of runs: flags, the curtain of light at the record, and the finish.</summary>
[SettingsFile("WhirlixSettings/RunFlags")]
public sealed record RunFlagSettings
{
    /// <summary>Of the cloth of the longest run.</summary>
    public Color MaxDistanceRecordFlagColor { get; init; } = Color.FromHex("FFD600");

    /// <summary>Of the cloth of the last run.</summary>
    public Color RunStopFlagColor { get; init; } = Color.FromHex("6699FF");

    /// <summary>How long a flag swings up. At 0 it stands at once.</summary>
    [From(0)]
    public float PlantAnimationDuration { get; init; } = 0.65f;

    public float PlantStartPitchDeg { get; init; } = -180;

    /// <summary>How a flag stands. 0 is upright.</summary>
    public float PlantEndPitchDeg { get; init; }

    public Ease PlantEase { get; init; } = Ease.InOutSine;

    /// <summary>Where a flag stands best, seen from a whirlix that has stopped: away from the camera. Other places around it are tried too.</summary>
    public float ForwardOffsetMeters { get; init; } = 0.6f;

    /// <summary>The same to the right, or to the left where that is nearer to the road's edge.</summary>
    [From(0)]
    public float RightOffsetMeters { get; init; } = 0.45f;

    /// <summary>How far above the end of the run a flag may stand.</summary>
    public float PlacementMaxRaiseAboveCarGroundMeters { get; init; } = 0.75f;

    /// <summary>How far below it.</summary>
    public float PlacementMaxDropBelowCarGroundMeters { get; init; } = 12;

    /// <summary>Lifts flags out of the ground; negative sinks them in.</summary>
    public float GroundContactFineTuneMeters { get; init; }

    /// <summary>Without it a record shows only at the end of its run.</summary>
    public bool EnableDistanceCurtain { get; init; } = true;

    /// <summary>How far curtains reach to each side of the road's middle, at the record and at the finish.</summary>
    [From(1, to: 1000)]
    public float CurtainMaxHalfWidthMeters { get; init; } = 150;

    /// <summary>Between two places at which a curtain follows the ground.</summary>
    [From(0.25)]
    public float CurtainSegmentSpacingMeters { get; init; } = 1;

    public CurtainWipe Wipe { get; init; } = new();

    public FinishSettings Finish { get; init; } = new();
}

/// <summary>How the curtains of the record and of the finish open for whoever goes through: a hole grows until nothing is left.</summary>
public sealed record CurtainWipe
{
    [From(0)]
    public float DurationSeconds { get; init; } = 1.2f;

    public Ease Ease { get; init; } = Ease.OutCubic;

    /// <summary>Of the hole when it appears.</summary>
    [From(0)]
    public float FirstRadiusMeters { get; init; }

    /// <summary>How far the hole grows beyond the farthest corner, so that its soft edge and the rings around it leave too.</summary>
    [From(0)]
    public float RadiusPaddingMeters { get; init; } = 16;
}

/// <summary>The arch at the finish, and what players read there.</summary>
public sealed record FinishSettings
{
    /// <summary>A win is hailed as such. Else players only read whether it was their longest run.</summary>
    public bool HailsWinner { get; init; }

    /// <summary>The arch stands on after a win, or the camera would follow through nothing. Otherwise it goes with the curtain.</summary>
    public bool StaysAfterWin { get; init; }

    /// <summary>Who ends so near to it reads how many metres were missing, and sees the arch. At 0 nobody does.</summary>
    [From(0)]
    public float NearMissMeters { get; init; }

    /// <summary>Of its model. The default is for a picture in its place, which is a hundred times smaller.</summary>
    public Vector3 LevelEndScale { get; init; } = new(108.7f);

    /// <summary>Lifts it out of the ground; negative sinks it in.</summary>
    public float GroundContactFineTuneMeters { get; init; }

    /// <summary>How many whole metres a run missed the finish by; null unless it came near.</summary>
    public int? MetresShort(RunResult run)
    {
        var missing = run.WinDistance - run.Distance;
        var isNear = !run.HasWon && run.WinDistance > 0 && NearMissMeters > 0 && missing <= NearMissMeters;
        return isNear ? Math.Max((int)MathF.Ceiling(missing), 1) : null;
    }
}
