using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>The parts of a launcher that move: the sled with the whirlix on it, and the bands that it is pulled against.</summary>
public sealed class LauncherPullMechanism : Component
{
    private readonly List<Band> bands = [];
    private LauncherHandlingSO handling = null!;
    private Transform sled = null!;
    private Vector3 sledRest;
    private (Transform Part, Vector3 Place)[] frame = [];

    /// <summary>What the whirlix is pulled away from.</summary>
    public Transform PullAnchor { get; private set; } = null!;

    /// <summary>Where the whirlix stands. It rides on the sled.</summary>
    public Transform WhirlixRestPoint { get; private set; } = null!;

    /// <summary>How many metres the sled stands back; below 0 it swings out to the front.</summary>
    public float CurrentPull { get; private set; } = float.NaN;

    /// <summary>How much of the bands hangs out of the horns: 1 when they hold the sled, 0 when they are drawn in.</summary>
    public float BandsOut
    {
        get;
        set
        {
            field = value;
            StretchBands();
        }
    } = 1;

    /// <param name="pull">Of the sled.</param>
    /// <param name="staticOffset">How far the frame is dragged along.</param>
    public void SetPull(float pull, float staticOffset = 0)
    {
        if (pull == CurrentPull)
            return;

        CurrentPull = pull;
        var axis = handling.PullAxisLocal.NormalizedOrZero();
        sled.LocalPosition = sledRest + (axis * pull);
        foreach (var (part, place) in frame)
            part.LocalPosition = place + (axis * staticOffset);

        StretchBands();
    }

    protected override void OnCreated()
    {
        handling = World.Settings<LauncherHandlingSO>();
        PullAnchor = Require("PullAnchor");
        WhirlixRestPoint = Require("LauncherMovingPart/WhirlixRestPoint");
        sled = Require("LauncherMovingPart");
        sledRest = sled.LocalPosition;
        frame = [.. new[] { "LauncherStaticRoot", "LauncherBands" }.Select(name => Transform.Find(name)).OfType<Transform>()
            .Select(static part => (part, part.LocalPosition))];
        AddBand("Left");
        AddBand("Right");
        SetPull(0);
    }

    private void StretchBands()
    {
        foreach (var band in bands)
            band.Stretch(BandsOut);
    }

    private void AddBand(string side)
    {
        if (Transform.Find("LauncherBands/Band" + side) is { } band)
            bands.Add(new Band(band, Require("LauncherMovingPart/BandPeg" + side)));
    }

    private Transform Require(string path) =>
        Transform.Find(path) ?? throw new InvalidOperationException($"The launcher '{Object}' has no '{path}'.");

    /// <summary>A strip of 1 m along its own z axis, fixed where it stands and led to its peg.</summary>
    private sealed class Band(Transform band, Transform peg)
    {
        private readonly float restLength = Vector3.Distance(band.Position, peg.Position);

        public void Stretch(float shareOut)
        {
            band.Object.IsActiveSelf = shareOut > 0;
            var way = band.Parent!.InverseTransformPoint(peg.Position) - band.LocalPosition;
            var length = way.Length();
            // Rubber keeps its volume: what it gains in length it loses in width.
            var width = MathF.Sqrt(restLength / MathF.Max(length, 0.01f));
            band.LocalRotation = Rotations.Look(way);
            band.LocalScale = new Vector3(width, width, length * shareOut);
        }
    }
}
