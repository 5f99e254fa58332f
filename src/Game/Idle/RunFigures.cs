/*
 * Copies the state of the current whirlix into the RunHud once a frame, from its launch on.
 * LateUpdate writes distance and progress each time, while ShowSpeed leaves the gauge alone as
 * long as the whole number stays the same. The unit after the distance is cached and read again
 * when the language changes; a boost punches the gauge.
 */
using Engine.Localization;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Idle;

/// <summary>Keeps distance, way and speed of a run in its interface.</summary>
public sealed class RunFigures : Component, ILateUpdate
{
    private Texts texts = null!;
    private string metres = "";
    private int shownSpeed;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    public required RunHud Hud { get; init; }

    public void LateUpdate()
    {
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true } whirlix)
            return;

        // A won whirlix rolls on, but its run has ended.
        var distance = whirlix.IsSpinning ? whirlix.CountedDistance : LastRunResult.Current.Distance;
        Hud.Distance.SetIntText("", Settings.ToMetres(distance), metres);
        // Without a win distance there is nothing to divide by, and the bar gets null in place of
        // a share.
        Hud.Way.Progress = whirlix.WinDistanceMeters > 0 ? distance / whirlix.WinDistanceMeters : null;
        ShowSpeed(whirlix.GetPlanarSpeedKmh());
    }

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        texts.LanguageChanged += ReadUnit;
        CurrentWhirlix.Instance.BoostActivated += CheerSpeed;
        ReadUnit();
        // Differs from the 0 of a standing whirlix, so that this speed too is written after
        // enabling.
        shownSpeed = -1;
    }

    protected override void OnDisabled()
    {
        texts.LanguageChanged -= ReadUnit;
        CurrentWhirlix.Instance.BoostActivated -= CheerSpeed;
    }

    private void ReadUnit() => metres = $"<size=50%> {texts.Get("Generic/MeterAbr")}</size>";

    private void CheerSpeed() => Hud.Speed.Transform.Punch(1.18f, 0.06f, 0.35f);

    private void ShowSpeed(float kmh)
    {
        var speed = Figures.Whole(SpeedUnit.FromKmh(kmh));
        if (speed == shownSpeed)
            return;

        shownSpeed = speed;
        Hud.Speed.Speed.SetIntText("", speed);
        // Lies behind the comparison as well, so ring and number change together.
        Hud.Speed.Fill = Settings.ToDisplaySpeed(kmh) / Settings.MaxDisplaySpeedKmh;
    }
}
