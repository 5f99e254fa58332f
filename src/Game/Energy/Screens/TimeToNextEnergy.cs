using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>Counts down to the next energy.</summary>
public sealed class TimeToNextEnergy : Component, IFrameUpdate
{
    private int shown = -1;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    public required IconNumber Time { get; init; }

    public void FrameUpdate()
    {
        var time = Energy.TimeToNext ?? TimeSpan.Zero;
        if ((int)time.TotalSeconds == shown)
            return;

        shown = (int)time.TotalSeconds;
        Time.Show(GameUtility.FormatClock(time));
    }

    protected override void OnEnabled() => FrameUpdate();
}
