using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>Counts down to the next energy. Nothing stands there when none is missing.</summary>
public sealed class TimeToNextEnergy : Component, IFrameUpdate
{
    private int shown = -1;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    public required IconNumber Time { get; init; }

    public void FrameUpdate()
    {
        var seconds = (int)(Energy.TimeToNext?.TotalSeconds ?? 0);
        if (seconds == shown)
            return;

        shown = seconds;
        Time.Show(seconds > 0 ? GameUtility.FormatClock(TimeSpan.FromSeconds(seconds)) : "");
    }

    protected override void OnEnabled() => FrameUpdate();
}
