/*
 * Turns an icon file into a recorded Skia picture in one forward pass through its XML. Read takes
 * the bounds from the root's viewBox, then hands each later element to Draw, which gets an outline
 * from ReadShape and paints the fill, then the stroke over it. Elements are handled one by one, so
 * nothing is inherited from a parent, and an unsupported element fails the whole file.
 */
using System.Globalization;
using System.Xml;
using Engine.Content;
using SkiaSharp;

namespace Engine.UI;

/// <summary>
/// Reads the simple SVG files that icons are: paths, rectangles and circles with a fill and a stroke, all in attributes.
/// A complete reader would cost a noticeable part of the program's start.
/// </summary>
internal static class VectorPicture
{
    public static SKPicture Read(string path)
    {
        try
        {
            using var reader = XmlReader.Create(path);
            reader.MoveToContent();
            // Fewer than four numbers end in an IndexOutOfRangeException below, which is why the
            // catch lists it.
            var box = Numbers(reader.GetAttribute("viewBox") ?? throw new FormatException("There is no viewBox."));
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(SKRect.Create(box[0], box[1], box[2], box[3]));
            // The reader already stands on the root, so the first Read moves past it and the root
            // is not drawn.
            while (reader.Read())
            {
                if (reader.NodeType == XmlNodeType.Element)
                    Draw(canvas, reader);
            }

            return recorder.EndRecording();
        }
        catch (Exception exception) when (exception is XmlException or FormatException or IndexOutOfRangeException)
        {
            // Only faults in the content are wrapped, with the file's name; a missing file
            // surfaces as its own exception.
            throw new ContentException($"{Path.GetFileName(path)}: {exception.Message}", exception);
        }
    }

    private static void Draw(SKCanvas canvas, XmlReader element)
    {
        using var shape = ReadShape(element);
        shape.FillType = element.GetAttribute("fill-rule") == "evenodd" ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
        using var paint = new SKPaint { IsAntialias = true };
        if (ReadColor(element, "fill") is { } fill)
        {
            paint.Color = fill;
            canvas.DrawPath(shape, paint);
        }

        // The paint is reused from here on, so the fill must be drawn before its style becomes a
        // stroke.
        if (ReadColor(element, "stroke") is not { } stroke)
            return;

        (paint.Color, paint.Style, paint.StrokeWidth) = (stroke, SKPaintStyle.Stroke, Number(element, "stroke-width", 1));
        paint.StrokeCap = element.GetAttribute("stroke-linecap") == "round" ? SKStrokeCap.Round : SKStrokeCap.Butt;
        paint.StrokeJoin = element.GetAttribute("stroke-linejoin") == "round" ? SKStrokeJoin.Round : SKStrokeJoin.Miter;
        canvas.DrawPath(shape, paint);
    }

    private static SKPath ReadShape(XmlReader element)
    {
        if (element.Name == "path")
            return SKPath.ParseSvgPathData(element.GetAttribute("d")) ?? throw new FormatException("A path can't be read.");

        var builder = new SKPathBuilder();
        switch (element.Name)
        {
            case "rect":
                // One radius serves both directions; without rx it is 0 and the corners are
                // square.
                var corner = Number(element, "rx");
                var area = SKRect.Create(Number(element, "x"), Number(element, "y"), Number(element, "width"), Number(element, "height"));
                builder.AddRoundRect(new SKRoundRect(area, corner));
                break;
            case "circle":
                builder.AddCircle(Number(element, "cx"), Number(element, "cy"), Number(element, "r"));
                break;
            case "ellipse":
                // Skia wants the enclosing rectangle: cx 12 and rx 5 give a width of 10 and a left
                // edge at 7.
                var (width, height) = (2 * Number(element, "rx"), 2 * Number(element, "ry"));
                builder.AddOval(SKRect.Create(Number(element, "cx") - (width / 2), Number(element, "cy") - (height / 2), width, height));
                break;
            default:
                throw new FormatException($"<{element.Name}> is not supported: use paths, rectangles, circles and ellipses.");
        }

        return builder.Detach();
    }

    /// <summary>
    /// A missing attribute counts as "none", so a shape is filled or stroked only if it says so
    /// itself.
    /// </summary>
    private static SKColor? ReadColor(XmlReader element, string name) => element.GetAttribute(name) switch
    {
        null or "none" => null,
        var text when SKColor.TryParse(text, out var color) => color,
        var text => throw new FormatException($"'{text}' is no colour."),
    };

    /// <summary>
    /// Invariant culture reads "1.5" alike on every system; a unit, as in "2px", throws a
    /// FormatException.
    /// </summary>
    private static float Number(XmlReader element, string name, float otherwise = 0) =>
        element.GetAttribute(name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    private static float[] Numbers(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
}
