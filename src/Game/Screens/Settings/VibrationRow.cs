using Engine.Haptics;
using Engine.UI;

namespace UI.Screens;

/// <summary>Shows the switch for vibration as long as something can vibrate. Without it the rows close up.</summary>
public sealed class VibrationRow : Component, IFrameUpdate
{
    private IHaptics haptics = null!;
    private float fullHeight;

    /// <summary>Of the row, and of nothing else.</summary>
    public required UiRect Place { get; init; }

    /// <summary>All that stands below it.</summary>
    public required UiRect Below { get; init; }

    public required UiRect Panel { get; init; }

    /// <summary>From row to row.</summary>
    public required float RowStep { get; init; }

    /// <summary>Controllers come and go while the settings are open.</summary>
    public void FrameUpdate()
    {
        if (haptics.HasMotor != Place.Object.IsActiveSelf)
            Show(haptics.HasMotor);
    }

    protected override void OnCreated() => (haptics, fullHeight) = (World.Get<IHaptics>(), Panel.Size.Y);

    protected override void OnEnabled() => FrameUpdate();

    private void Show(bool isShown)
    {
        var gap = isShown ? 0 : RowStep;
        Place.Object.IsActiveSelf = isShown;
        Below.Fill(top: -gap, bottom: gap);
        Panel.Size = Panel.Size with { Y = fullHeight - gap };
    }
}
