using Engine.UI;
using Game.Idle;
using Game.UI;
using Kestrun.Whirlix;
using Localization;
using QL.Sound;

namespace UI.Screens;

/// <summary>Shows on the idle screen what fits the moment: the offers between runs, the figures of a run, or its result.</summary>
public sealed class IdleScreenModes : Component, IFrameUpdate
{
    private const float GaugeEndKmh = 160;

    private WhirlixPhase? shown;
    private int shownMetres;
    private int shownSpeed;
    private string metres = "";

    [Inject]
    public IMaxDistanceTracker Best { get; set; } = null!;

    /// <summary>What stands there between runs only.</summary>
    public required IReadOnlyList<SceneObject> BetweenRuns { get; init; }

    public required Balances Balances { get; init; }

    public required RunHud Run { get; init; }

    public required LocalizedLabel BestText { get; init; }

    public required SpeedUnitIndicator SpeedUnit { get; init; }

    public void FrameUpdate()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        var phase = whirlix?.Phase ?? WhirlixPhase.Upgrade;
        if (phase != shown)
            Show(phase, whirlix);

        if (whirlix is not null && Run.Root.Object.IsActiveSelf)
            ShowFigures(whirlix);
    }

    private void Show(WhirlixPhase phase, WhirlixController? whirlix)
    {
        shown = phase;
        var isBetweenRuns = phase is WhirlixPhase.Attached or WhirlixPhase.Upgrade;
        foreach (var offer in BetweenRuns)
            offer.IsActiveSelf = isBetweenRuns;

        Run.Root.Object.IsActiveSelf = Balances.IsStacked = !isBetweenRuns;
        var isOver = phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        Run.Speed.Object.IsActiveSelf = !isOver;
        Run.Hint.Object.IsActiveSelf = isOver;
        Run.Reward.Object.IsActiveSelf = isOver;
        if (isOver)
            Run.Reward.Amount.Text = "+" + NumberFormatter.Format(LastRunResult.TotalGranted);
        else if (whirlix is not null)
            Begin(whirlix);
    }

    private void Begin(WhirlixController whirlix)
    {
        (shownMetres, shownSpeed) = (-1, -1);
        metres = $"<size=50%> {LocalizationHelpers.Translate("MeterAbr", "Generic")}</size>";
        Run.BestProgress = ShareOfWay(Best.BestAtRunStart, whirlix);
        BestText.SetValue("Distance", Best.BestAtRunStart.ToString("0", CultureInfo.CurrentCulture));
    }

    private static float ShareOfWay(float distance, WhirlixController whirlix) =>
        whirlix.WinDistanceMeters > 0 ? distance / whirlix.WinDistanceMeters : 0;

    private void ShowFigures(WhirlixController whirlix)
    {
        // A won whirlix rolls on, but its run has ended.
        var distance = MathF.Max(0, whirlix.IsSpinning ? whirlix.DistanceSinceLaunch : LastRunResult.Distance);
        if ((int)distance != shownMetres)
        {
            shownMetres = (int)distance;
            SetNumber(Run.Distance, shownMetres, metres);
            Run.Progress = ShareOfWay(distance, whirlix);
        }

        var kmh = whirlix.GetPlanarSpeedKmh();
        var speed = (int)SpeedUnit.FromKmh(kmh);
        if (speed == shownSpeed)
            return;

        shownSpeed = speed;
        SetNumber(Run.Speed.Speed, speed, "");
        Run.Speed.Fill = kmh / GaugeEndKmh;
    }

    /// <summary>The figures change many times a second, so they are written without garbage.</summary>
    private static void SetNumber(Label label, int number, ReadOnlySpan<char> unit)
    {
        Span<char> text = stackalloc char[48];
        number.TryFormat(text, out var length, default, CultureInfo.InvariantCulture);
        unit.CopyTo(text[length..]);
        label.SetText(text[..(length + unit.Length)]);
    }
}
