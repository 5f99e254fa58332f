/*
 * Turns the lines of an input file into a list of timed events, which InputReplay later sends from
 * first to last. Each line is cut into words, parsed on its own, and then held against the events
 * before it: time must not run backwards, and a controller must be in the state that the line
 * needs. The first line that fails ends the reading with a UsageException that names it, so a
 * script is taken whole or not at all. Numbers are read independently of the system's language.
 */
using System.Globalization;
using Engine.Input;

namespace Engine.Platform.Unattended;

/// <summary>What a line of an input file does.</summary>
/// <param name="Seconds">Since the idle screen stood.</param>
/// <param name="Event">Null ends the program. Positions are fractions of the window from its bottom left.</param>
public readonly record struct TimedInput(double Seconds, InputEvent? Event);

/// <summary>Reads input files; <see cref="CommandLine.Help"/> shows their lines.</summary>
public static class InputScript
{
    /// <summary>
    /// Ends the message for a line that can't be parsed. It repeats by hand what ParseEvents
    /// accepts, so the two must change together, and the help text with them.
    /// </summary>
    private const string Expected =
        "Expected: SECONDS, then press X Y, move X Y, release, wheel X Y LINES, key NAME down, key NAME up, type TEXT, controller in, "
        + "controller out, stick X Y or quit; X and Y from 0 to 1, of a stick from -1.";

    public static IReadOnlyList<TimedInput> Read(string path)
    {
        try
        {
            // A file of nothing but blank lines and comments is refused too. That exception passes
            // the filter below, as it is neither of the two types caught there.
            return Parse(File.ReadAllLines(path), path) is { Count: > 0 } events ? events : throw new UsageException($"{path} has no events.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new UsageException($"The input file can't be read: {exception.Message}");
        }
    }

    /// <param name="name">Of the file, for error messages.</param>
    public static IReadOnlyList<TimedInput> Parse(IReadOnlyList<string> lines, string name)
    {
        var events = new List<TimedInput>();
        for (var i = 0; i < lines.Count; i++)
        {
            // A # starts a comment even within the text of "type". Runs of white space count as
            // one separator, so typed text gets single spaces between its words.
            var words = lines[i].Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;

            // A null array means nonsense, while "quit" gives an array that holds a null event. A
            // line with only a time leaves no words and fails here as well.
            if (!TryParseSeconds(words[0], out var seconds) || ParseEvents(words.AsSpan(1)) is not { } parsed)
                throw new UsageException($"{name}, line {i + 1}: '{lines[i].Trim()}' is not an event.\n{Expected}");

            // The replay waits at the first event that is not due, so an earlier time further down
            // would come late. Equal times are fine.
            if (events.Count > 0 && seconds < events[^1].Seconds)
                throw new UsageException($"{name}, line {i + 1}: {words[0]} s lies before the line above.");

            // The check fails when both sides are equal. A second "controller in" gives true and
            // true, so the controller would have to be out; "controller out" without one gives
            // false and false, so it would have to be in.
            if (parsed[0] is { IsOfController: true } input && IsPluggedIn(events) is var isIn && isIn == IsPluggingIn(input))
                throw new UsageException($"{name}, line {i + 1}: '{lines[i].Trim()}' needs a controller that is {(isIn ? "out" : "in")}.");

            // Events of one line share its time and keep their order: "wheel" first moves the
            // pointer to the place and then turns.
            events.AddRange(parsed.Select(input => new TimedInput(seconds, input)));
        }

        return events;
    }

    /// <summary>
    /// The last plugging in or out decides. If there was none, FindLast returns a default entry,
    /// whose null event counts as out.
    /// </summary>
    private static bool IsPluggedIn(List<TimedInput> events) =>
        events.FindLast(static input => input.Event is { Kind: InputKind.Controller }).Event is { } last && IsPluggingIn(last);

    private static bool IsPluggingIn(in InputEvent input) => input is { Kind: InputKind.Controller, Id: not (int)ControllerKind.None };

    /// <summary>
    /// Also used for the times of --shot. No sign and no exponent is allowed, so the result is 0 or
    /// more.
    /// </summary>
    internal static bool TryParseSeconds(string text, out double seconds) => TryParse(text, NumberStyles.AllowDecimalPoint, out seconds);

    /// <summary>Words such as "NaN" are no numbers here.</summary>
    private static bool TryParse<T>(string text, NumberStyles style, [MaybeNullWhen(false)] out T number) where T : INumber<T> =>
        T.TryParse(text, style, CultureInfo.InvariantCulture, out number) && T.IsFinite(number);

    /// <returns>Null when the words make no sense.</returns>
    private static InputEvent?[]? ParseEvents(ReadOnlySpan<string> words) => words switch
    {
        ["quit"] => [null],
        ["release"] => [InputEvent.Release()],
        ["press", var x, var y] when TryParsePoint(x, y, out var point) => [InputEvent.Press(point)],
        ["move", var x, var y] when TryParsePoint(x, y, out var point) => [InputEvent.Move(point)],
        ["wheel", var x, var y, var turned] when TryParsePoint(x, y, out var point) && TryParseSigned(turned, out var lines) =>
            [InputEvent.Move(point), InputEvent.Wheel(new Vector2(0, lines))],
        ["key", var name, "down" or "up"] when TryParseKey(name, out var key) => [InputEvent.Key(key, words[2] == "down")],
        ["controller", "in"] => [InputEvent.Controller(ControllerKind.Letters)],
        ["controller", "out"] => [InputEvent.Controller(ControllerKind.None)],
        ["stick", var x, var y] when TryParseStick(x, y, out var position) => [InputEvent.Stick(position)],
        ["type", _, ..] => [InputEvent.Text(string.Join(' ', words[1..]))],
        _ => null,
    };

    private static bool TryParsePoint(string x, string y, out Vector2 point)
    {
        // The single & evaluates both calls, so both numbers are set whatever the first one gives.
        // Below 0 needs no check, as a sign doesn't parse.
        var isPoint = TryParseSeconds(x, out var right) & TryParseSeconds(y, out var down) & right <= 1 & down <= 1;
        // Files count Y from the top, events from the bottom: "press 0.25 0.1" becomes (0.25,
        // 0.9).
        point = new Vector2((float)right, (float)(1 - down));
        return isPoint;
    }

    private static bool TryParseSigned(string text, out float number) =>
        TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, out number);

    private static bool TryParseStick(string x, string y, out Vector2 position)
    {
        // Each axis has its own limit, so the corner "1 1" is allowed. Y is not turned round here,
        // unlike that of a point.
        var isPosition = TryParseSigned(x, out var right) & TryParseSigned(y, out var ahead) & Math.Abs(right) <= 1 & Math.Abs(ahead) <= 1;
        position = new Vector2(right, ahead);
        return isPosition;
    }

    private static bool TryParseKey(string name, out Key key)
    {
        // Names in an enum can't begin with a digit, so "5" is looked up as "Digit5". Longer
        // numbers such as "12" stay as they are and fail.
        if (name is [>= '0' and <= '9'])
            name = $"Digit{name}";

        // "None" is a name of the enum and would parse, but it is no key to press.
        return Choice.TryParse(name, out key) && key != Key.None;
    }
}
