/*
 * Lays a lit ring over an unlit one of the same size and shows a share of it, with speed and unit
 * as texts on top. Add builds it all; afterwards callers set the fill and the texts separately, as
 * neither follows from the other.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>A round gauge with the speed in its middle.</summary>
public sealed class SpeedGauge : UiComponent
{
    public const float OpenDegrees = 270;

    private Image ring = null!;

    public Label Speed { get; private set; } = null!;

    public Label Unit { get; private set; } = null!;

    /// <summary>0 to 1.</summary>
    public float Fill
    {
        // Only 270 of 360 degrees can be lit, so 1 gives 0.75 and 0.5 gives 0.375.
        set => ring.FillAmount = Numbers.Clamp01(value) * OpenDegrees / 360;
    }

    public static SpeedGauge Add(UiRect parent, string name)
    {
        var rect = parent.AddImage(name, new BoxSprite(Theme.Ink with { A = 0.8f }, Theme.Navy with { A = 0.8f }, radius: 128)).Rect;
        rect.Size = new Vector2(256);
        rect.AddImage("Ring", new GaugeRingSprite(IsLit: false)).Rect.Fill(14, 14, 14, 14);
        var ring = rect.AddImage("Lit ring", new GaugeRingSprite(IsLit: true));
        ring.Rect.Fill(14, 14, 14, 14);
        // A little earlier than the ring, so that its round end shows.
        (ring.Fill, ring.FillStartDegrees) = (FillKind.Radial, 218);
        var speed = rect.AddText("Speed", "0", Theme.Text(92));
        // Ends 16 above the lower edge, which lifts the middle of the number by 8.
        speed.Rect.Fill(bottom: 16);
        var unit = rect.AddText("Unit", "km/h", Theme.Text(36));
        unit.Color = Theme.PaleText;
        unit.Rect.Around(128, 190, 140, 44);
        return rect.Object.Add(new SpeedGauge { ring = ring, Speed = speed, Unit = unit });
    }
}
