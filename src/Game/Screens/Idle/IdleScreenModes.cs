/*
 * Follows the current whirlix frame by frame and switches the idle screen between offers, run and
 * result. A change of phase decides which parts are visible; after that, distance and speed are
 * refreshed while the run display is on. What was last shown is remembered, so texts are written
 * only when a whole number changes.
 */
using Engine.UI;
using Game.Templates;
using Kestrun.Whirlix;

namespace UI.Screens;

/// <summary>Shows on the idle screen what fits the moment: the offers between runs, the figures of a run, or its result.</summary>
public sealed class IdleScreenModes : Component, IFrameUpdate
{
    /// <summary>
    /// The speed at which the gauge is full: 80 km/h fills half of it.
    /// </summary>
    private const float GaugeEndKmh = 160;

    /// <summary>
    /// Null equals no phase, so the first frame always sets up the screen.
    /// </summary>
    private WhirlixPhase? shown;
    /// <summary>
    /// Metres are never below 0, so -1 makes sure that the first distance is written, even a 0.
    /// </summary>
    private int shownMetres = -1;
    private int shownKmh = -1;

    /// <summary>What stands there between runs only.</summary>
    public required IReadOnlyList<SceneObject> BetweenRuns { get; init; }

    public required RunHud Run { get; init; }

    public void FrameUpdate()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        // Without a whirlix the screen looks as it does between runs.
        var phase = whirlix?.Phase ?? WhirlixPhase.Upgrade;
        if (phase != shown)
            Show(phase);

        if (whirlix is not null && Run.Root.Object.IsActiveSelf)
            ShowFigures(whirlix);
    }

    private void Show(WhirlixPhase phase)
    {
        shown = phase;
        var isBetweenRuns = phase is WhirlixPhase.Attached or WhirlixPhase.Upgrade;
        foreach (var offer in BetweenRuns)
            offer.IsActiveSelf = isBetweenRuns;

        Run.Root.Object.IsActiveSelf = !isBetweenRuns;
        // Three states come of the two flags. In any phase that is neither between runs nor over,
        // the speed shows, while hint and reward are hidden.
        var isOver = phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        Run.Speed.Object.IsActiveSelf = !isOver;
        Run.Hint.Object.IsActiveSelf = isOver;
        Run.Reward.Object.IsActiveSelf = isOver;
        if (isOver)
            Run.Reward.Amount.Text = "+" + Game.UI.NumberFormatter.Format(LastRunResult.TotalGranted);
    }

    private void ShowFigures(WhirlixController whirlix)
    {
        // A won whirlix rolls on, but its run has ended.
        var distance = whirlix.IsSpinning ? whirlix.DistanceSinceLaunch : LastRunResult.Distance;
        // Cut, not rounded: 12.9 shows as 12, and a whirlix behind its start as 0.
        var metres = (int)MathF.Max(0, distance);
        if (metres != shownMetres)
        {
            shownMetres = metres;
            SetNumber(Run.Distance, metres, "<size=50%> m</size>");
            // The share of the way to the win, so 150 of 600 m gives 0.25. Without a win distance
            // it stays 0 instead of dividing by zero.
            Run.Course.Value = whirlix.WinDistanceMeters > 0 ? distance / whirlix.WinDistanceMeters : 0;
            Run.Marker.AnchorMin = Run.Marker.AnchorMax = new Vector2(Run.Course.Value, 0.5f);
        }

        var kmh = (int)whirlix.GetPlanarSpeedKmh();
        // Leaves the method, so anything that does not depend on speed has to stand above.
        if (kmh == shownKmh)
            return;

        shownKmh = kmh;
        SetNumber(Run.Speed.Speed, kmh, "");
        Run.Speed.Fill = kmh / GaugeEndKmh;
    }

    /// <summary>The figures change many times a second, so they are written without garbage.</summary>
    private static void SetNumber(Label label, int number, ReadOnlySpan<char> unit)
    {
        // Enough for the 11 characters an int can take and the 19 of the metre unit. A unit longer
        // than 37 could make CopyTo throw.
        Span<char> text = stackalloc char[48];
        number.TryFormat(text, out var length, default, CultureInfo.InvariantCulture);
        unit.CopyTo(text[length..]);
        label.SetText(text[..(length + unit.Length)]);
    }
}
