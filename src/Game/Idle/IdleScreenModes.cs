using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Localization;
using Scriptables;
using UI.Screens;

namespace Game.Idle;

/// <summary>
/// Shows on the idle screen what fits the moment: the offers, the way back to them from the launcher, or the figures of a
/// run.
/// </summary>
public sealed class IdleScreenModes : Component, IFrameUpdate
{
    private int shownMetres;
    private int shownSpeed;
    private string metres = "";

    [Inject]
    public IMaxDistanceTracker Best { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    /// <summary>What stands there while the launcher is on show.</summary>
    public required SceneObject Offers { get; init; }

    /// <summary>What stands there until the whirlix is let go.</summary>
    public required SceneObject PullHint { get; init; }

    /// <summary>Leads from the launcher back to the offers.</summary>
    public required Button Back { get; init; }

    public required Balances Balances { get; init; }

    public required RunHud Run { get; init; }

    public required LocalizedLabel BestText { get; init; }

    public required SpeedUnitIndicator SpeedUnit { get; init; }

    private static WhirlixController? Whirlix => CurrentWhirlix.Instance.Controller;

    public void FrameUpdate()
    {
        if (Whirlix is { HasLaunched: true } whirlix)
            ShowFigures(whirlix);
    }

    protected override void OnCreated() => Back.Clicked += static () => Whirlix?.EnterUpgrade();

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += Show;
        Show(Whirlix?.Phase ?? WhirlixPhase.Upgrade);
    }

    protected override void OnDisabled() => CurrentWhirlix.Instance.PhaseChanged -= Show;

    private void Show(WhirlixPhase phase)
    {
        var isBetweenRuns = phase is WhirlixPhase.Attached or WhirlixPhase.Upgrade;
        var isOver = phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        Offers.IsActiveSelf = phase == WhirlixPhase.Upgrade;
        PullHint.IsActiveSelf = isBetweenRuns;
        Back.Object.IsActiveSelf = phase == WhirlixPhase.Attached;
        Run.Root.Object.IsActiveSelf = Balances.IsStacked = !isBetweenRuns;
        Run.Speed.Object.IsActiveSelf = !isOver;
        if (!isOver)
            Begin();
    }

    private void Begin()
    {
        (shownMetres, shownSpeed) = (-1, -1);
        metres = $"<size=50%> {LocalizationHelpers.Translate("MeterAbr", "Generic")}</size>";
        Run.BestProgress = ShareOfWay(Best.BestAtRunStart);
        BestText.SetValue("Distance", Best.BestAtRunStart.ToString("0", CultureInfo.CurrentCulture));
    }

    private static float ShareOfWay(float distance) => Whirlix is { WinDistanceMeters: > 0 and var way } ? distance / way : 0;

    private void ShowFigures(WhirlixController whirlix)
    {
        // A won whirlix rolls on, but its run has ended.
        var distance = whirlix.IsSpinning ? whirlix.DistanceSinceLaunch : LastRunResult.Distance;
        var shown = (int)MathF.Round(distance);
        if (shown != shownMetres)
        {
            shownMetres = shown;
            SetNumber(Run.Distance, shown, metres);
            Run.Progress = ShareOfWay(distance);
        }

        var kmh = whirlix.GetPlanarSpeedKmh();
        var speed = (int)MathF.Round(SpeedUnit.FromKmh(kmh));
        if (speed == shownSpeed)
            return;

        shownSpeed = speed;
        SetNumber(Run.Speed.Speed, speed, "");
        Run.Speed.Fill = Settings.ToDisplaySpeed(kmh) / Settings.MaxDisplaySpeedKmh;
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
