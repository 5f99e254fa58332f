/*
 * Turns the program's arguments into one HostOptions, which grows by a changed copy for each
 * option. An argument is first tried as a switch, then looked up in the help text, and then taken
 * together with the argument after it. Rules that concern several options wait until all arguments
 * are read. A mistake found on the way throws a UsageException, so the caller gets either complete
 * options or none.
 */
using System.Globalization;
using Engine.Graphics;

namespace Engine.Platform.Unattended;

/// <summary>Reads the arguments of the program.</summary>
public static class CommandLine
{
    /// <summary>
    /// Doubles as the table of options, because IsKnown searches it. An option with a value needs
    /// its line here and its arm in Apply; without the line it is refused as unknown. A space must
    /// follow the name.
    /// </summary>
    public const string Help = """
        --data DIR               keep preferences and files here instead of in your own folder
        --size WxH               size of the window (540x960)
        --tier NAME              quality tier
        --grass NAME             who chooses the grass to draw: ComputeShader (the graphics card) or Universal
                                 (the processor)
        --level N                level to begin with, this time only
        --scene NAME             a test scene instead of the game
        --debug                  show the debug console
        --input FILE             replay events, a line each: SECONDS press X Y | move X Y | release |
                                 wheel X Y LINES | key NAME down | key NAME up | type TEXT |
                                 controller in | stick X Y | controller out | quit
        --self-play              the game plays itself, with a mouse of its own
        --pilot NAME             how well it does so: careless, normal or good
        --shot SECONDS:FILE.png  take a screenshot; may be repeated. A test scene without --frames and --input ends
                                 after the last one
        --frames N               quit after N frames
        --fixed-frame            every frame counts 1/60 s, so that a run repeats exactly
        --stats FILE.json        write measurements at the end
        --record-sound FILE.wav  write what would be heard
        --record-states FILE     add to the file how things are drawn, for shaders to be ready at later starts

        Seconds and frames count from the moment the idle screen stands.
        """;

    /// <summary>
    /// The order of the options is free. When one is repeated, the last value wins, except that
    /// each --shot adds to the list.
    /// </summary>
    public static HostOptions Parse(IReadOnlyList<string> arguments)
    {
        var options = new HostOptions();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // Switches come first because IsKnown finds them too; further down they would be asked
            // for a value.
            if (ApplySwitch(options, name) is { } switched)
            {
                options = switched;
                continue;
            }

            if (!IsKnown(name))
                throw new UsageException($"Unknown option '{name}'. --help lists all.");

            // An option in place of the value means that it was forgotten.
            if (i + 1 == arguments.Count || string.IsNullOrWhiteSpace(arguments[i + 1]) || IsKnown(arguments[i + 1]))
                throw new UsageException($"{name} needs a value.");

            // Steps over the value as well, or the next round would take it for an option. With
            // "--level 3 --debug", i goes from 0 to 1 here and the loop goes on at 2.
            options = Apply(options, name, arguments[++i]);
        }

        // Can only be told after the loop, as --self-play may stand behind --pilot.
        if (options is { Pilot: not null, SelfPlay: false })
            throw new UsageException("--pilot needs --self-play.");

        // Compares the files with each other, so it needs all of them. It also creates missing
        // folders, which should not happen for arguments that are refused anyway.
        OutputFiles.Check(options);
        return options;
    }

    /// <summary>Null for anything but an option without a value.</summary>
    private static HostOptions? ApplySwitch(HostOptions options, string name) => name switch
    {
        "--debug" => options with { Debug = true },
        "--fixed-frame" => options with { FixedFrame = true },
        "--self-play" => options with { SelfPlay = true },
        _ => null,
    };

    /// <summary>
    /// The input file is read right here, so its mistakes show before the run; its path is kept
    /// too, for the check against the output files. The last arm is reached when the help lists an
    /// option that has no arm, which is a slip in the program and thus no UsageException.
    /// </summary>
    private static HostOptions Apply(HostOptions options, string name, string value) => name switch
    {
        "--data" => options with { DataFolder = Path.GetFullPath(value) },
        "--size" => options with { Size = ParseSize(value) },
        "--tier" => options with { Tier = value },
        "--grass" => options with { GrassRenderer = Choice.Parse<GrassRendererType>(name, value) },
        "--level" => options with { Level = ParseNumber(name, value) },
        "--pilot" => options with { Pilot = value },
        "--scene" => options with { Scene = value },
        "--input" => options with { InputFile = value, Input = InputScript.Read(value) },
        "--shot" => options with { Shots = [.. options.Shots, ParseShot(value)] },
        "--frames" => options with { Frames = ParseNumber(name, value) },
        "--stats" => options with { StatsFile = value },
        "--record-states" => options with { StatesFile = value },
        "--record-sound" => options with { SoundFile = value },
        _ => throw new ArgumentOutOfRangeException(nameof(name), name, "The help knows it, and nobody else does."),
    };

    /// <summary>
    /// The space behind the name keeps beginnings out: "--frame" is not found, though "--frames"
    /// is. A name with a space inside is refused first, since "--data DIR" as a single argument
    /// would be found in the text.
    /// </summary>
    private static bool IsKnown(string name) =>
        name.StartsWith("--", StringComparison.Ordinal) && !name.Contains(' ') && Help.Contains($"{name} ", StringComparison.Ordinal);

    /// <summary>
    /// The style allows digits only, so "+5", "1,000" and " 5" fail, as do 0 and whatever is too
    /// large for an int.
    /// </summary>
    private static int ParseNumber(string name, string value) =>
        int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? number
            : throw new UsageException($"{name} needs a whole number above 0, not '{value}'.");

    private static (int Width, int Height) ParseSize(string value)
    {
        var parts = value.Split('x');
        // Only a small x separates the sides: "540X960" stays one part and is refused, as is
        // "540x", whose second part is empty.
        return parts.Length == 2 && int.TryParse(parts[0], out var width) && int.TryParse(parts[1], out var height)
            && width is >= 100 and <= Screen.LargestSide && height is >= 100 and <= Screen.LargestSide
                ? (width, height)
                : throw new UsageException($"--size needs WIDTHxHEIGHT, such as 540x960, each from 100 to {Screen.LargestSide}, not '{value}'.");
    }

    private static Shot ParseShot(string value)
    {
        // The first colon ends the seconds, so the path may have one of its own: "2:C:\a.png"
        // gives 2 and "C:\a.png".
        var colon = value.IndexOf(':', StringComparison.Ordinal);
        // The 5 stands for ".png" and at least one character before it. "2.5:a.png" has its colon
        // at 3 and 9 characters, more than 8; "2.5:.png" has just 8 and fails.
        return colon > 0 && InputScript.TryParseSeconds(value[..colon], out var seconds)
            && value.EndsWith(".png", StringComparison.OrdinalIgnoreCase) && value.Length > colon + 5
                ? new Shot(seconds, value[(colon + 1)..])
                : throw new UsageException($"--shot needs SECONDS:FILE.png, not '{value}'.");
    }
}
