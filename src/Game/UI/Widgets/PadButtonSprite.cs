/*
 * Paints a round controller button and the sign on it as lines. The constructor picks the sign for
 * a key and a kind of controller, as a path on a square of 10 x 10. Paint then draws a dark rim
 * and a light face in the size it is given, and scales the canvas so that the path fits.
 */
using Engine.Input;
using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>A round button of a game controller, with what stands on it there.</summary>
public sealed record PadButtonSprite : Sprite
{
    private const string A = "M2.9 7.8 L5 2.2 L7.1 7.8 M3.7 6 H6.3";
    /// <summary>
    /// Both bows meet the stem at 4.8. Each radius is half the height of its bow: 2.5 / 2 = 1.25
    /// above, 2.9 / 2 = 1.45 below.
    /// </summary>
    private const string B = "M3.4 2.3 V7.7 H5.4 A1.45 1.45 0 0 0 5.4 4.8 H3.4 M3.4 2.3 H5.1 A1.25 1.25 0 0 1 5.1 4.8";
    private const string X = "M3 2.2 L7 7.8 M7 2.2 L3 7.8";
    private const string Y = "M3 2.2 L5 5.1 L7 2.2 M5 5.1 V7.8";
    private const string Cross = "M2.7 2.7 L7.3 7.3 M7.3 2.7 L2.7 7.3";
    /// <summary>
    /// The arc ends 0.01 beside its start, because an SVG arc between two equal points draws
    /// nothing.
    /// </summary>
    private const string Circle = "M5 2.2 A2.8 2.8 0 1 1 4.99 2.2 Z";
    private const string Square = "M2.7 2.7 H7.3 V7.3 H2.7 Z";
    private const string Triangle = "M5 2.2 L7.9 7 H2.1 Z";
    private const string Minus = "M2.9 5 H7.1";
    private const string Windows = "M2.5 2.9 H5.9 V5.7 H2.5 Z M7.6 4.6 V7.3 H4.3";
    private const string Share = "M5 4.8 V7.6 M5 2.4 V2.9 M2.9 3.1 L3.3 3.6 M7.1 3.1 L6.7 3.6";

    /// <summary>
    /// Takes part in the equality of the record, so two buttons with different signs are not equal.
    /// </summary>
    private readonly string sign;

    public PadButtonSprite(Key button, ControllerKind kind)
    {
        // Depends on both: PadSouth gives A with Letters, but B with SwappedLetters. A pair that
        // has no sign throws here and not while painting, so callers keep Key.None away, as KeyCap
        // does.
        sign = SignOf(button, kind);
        // Room for the rim, which reaches 0.07 of the width beyond the box: 7 at a width of 100.
        Overhang = new Padding(8);
    }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var (box, unit) = (SKRect.Create(size.X, size.Y), size.X / 10);
        canvas.FillBox(SKRect.Inflate(box, 0.7f * unit, 0.7f * unit), size.X, Theme.Navy);
        canvas.FillBox(box, size.X, Color.White, Theme.RowPlate);
        using var path = SKPath.ParseSvgPathData(sign);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.15f, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
            Color = Theme.RowText.ToSkia(),
        };
        // Comes after the boxes, which are measured in the real size. From here on a unit is a
        // tenth of the width, for the stroke too: 1.15 becomes 6.9 on a button 60 wide.
        canvas.Scale(unit);
        canvas.DrawPath(path, paint);
    }

    /// <summary>Lines on a button that is 10 wide.</summary>
    private static string SignOf(Key button, ControllerKind kind) => (button, kind) switch
    {
        (Key.PadSouth, ControllerKind.Shapes) => Cross,
        (Key.PadEast, ControllerKind.Shapes) => Circle,
        (Key.PadWest, ControllerKind.Shapes) => Square,
        (Key.PadNorth, ControllerKind.Shapes) => Triangle,
        (Key.PadBack, ControllerKind.Shapes) => Share,
        (Key.PadBack, ControllerKind.SwappedLetters) => Minus,
        (Key.PadBack, _) => Windows,
        (Key.PadSouth, ControllerKind.SwappedLetters) or (Key.PadEast, ControllerKind.Letters) => B,
        (Key.PadEast, ControllerKind.SwappedLetters) or (Key.PadSouth, ControllerKind.Letters) => A,
        (Key.PadWest, ControllerKind.SwappedLetters) or (Key.PadNorth, ControllerKind.Letters) => Y,
        (Key.PadNorth, ControllerKind.SwappedLetters) or (Key.PadWest, ControllerKind.Letters) => X,
        _ => throw new ArgumentException($"Nothing is drawn for {button} of a controller with {kind}.", nameof(button)),
    };
}
