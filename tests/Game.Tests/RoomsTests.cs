/*
 * Reads the C# sources of the game as text and fails when a file names a type whose home lies in a
 * later room. One pass collects where types are declared, another collects member names per
 * folder, and the query then checks the capitalised names of each file against both. The position
 * in Rooms is the rank, so moving an entry changes what is allowed.
 */
using System.Text.RegularExpressions;
using Engine.Content;

namespace Game.Tests;

/// <summary>The folders of the game stand in one order, and each uses only those before it. So none of them grows into all others.</summary>
public sealed partial class RoomsTests
{
    private static readonly string[] Rooms =
    [
        "Quality", "Core", "AssetLoading", "Audio", "Services", "UI", "Screens", "Levels", "Economy", "Whirlix", "World", "Presentation",
        "Upgrades", "RunEnd", "Energy", "Chests", "Films", "Interruptions", "Quests", "Tutorial", "Shop", "Rating",
        "Idle", "Flow", "Templates", "Debug", "",
    ];

    private readonly string folder = Path.Combine(ContentIndex.FindFolder(), "..", "src", "Game");

    [Fact]
    public void A_room_uses_only_rooms_before_it()
    {
        // Comments and strings are cut out, so a type mentioned there is no use. Build output must
        // go too, or RoomOf would fail on obj and bin.
        var files = Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Select(path => (Path: Path.GetRelativePath(folder, path).Replace('\\', '/'), Code: Comments().Replace(File.ReadAllText(path), "")))
            .Where(file => !file.Path.StartsWith("obj/", StringComparison.Ordinal) && !file.Path.StartsWith("bin/", StringComparison.Ordinal))
            .ToList();
        var homes = files
            .SelectMany(file => TypeDeclarations().Matches(file.Code).Select(type => (Name: type.Groups[1].Value, Room: RoomOf(file.Path))))
            .ToLookup(type => type.Name, type => type.Room);
        // A layer or a property may be called like a thing of a later room.
        var members = files
            .SelectMany(file => Members().Matches(file.Code).Select(found => (Folder: Path.GetDirectoryName(file.Path), Name: found.Groups[1].Value)))
            .ToHashSet();

        // Any is needed because All is true for an empty lookup, as for names from libraries. A
        // name declared in several rooms counts only if all of them are later: a file in Core (1)
        // that names a type found just in Economy (8) is reported.
        var arrows = from file in files
                     let room = RoomOf(file.Path)
                     from name in Names().Matches(file.Code).Select(name => name.Value).Distinct()
                     where !members.Contains((Path.GetDirectoryName(file.Path), name))
                     where homes[name].Any() && homes[name].All(home => home > room)
                     select $"{file.Path} uses {name} of {Rooms[homes[name].First()]}";

        Assert.Empty(arrows);
    }

    private static int RoomOf(string path)
    {
        // A file directly in src/Game gets the empty room, the last one, so it may use everything.
        var room = path.Contains('/') ? path[..path.IndexOf('/')] : "";
        var place = Array.IndexOf(Rooms, room);
        Assert.True(place >= 0, $"src/Game/{room} has no place in the order of the rooms.");
        return place;
    }

    [GeneratedRegex(@"//.*|""(\\.|[^""\\\n])*""")]
    private static partial Regex Comments();

    [GeneratedRegex(@"^(?:public |internal )[\w ]*\b(?:class|struct|interface|enum|record(?: struct)?|delegate [\w<>?]+) ([A-Z]\w*)",
        RegexOptions.Multiline)]
    private static partial Regex TypeDeclarations();

    [GeneratedRegex(@"^ +(?:(?:public|internal|protected|private) [\w <>?\[\],.]+ )?([A-Z]\w*)(?: =|,| \{)", RegexOptions.Multiline)]
    private static partial Regex Members();

    [GeneratedRegex(@"(?<![.\w])[A-Z]\w*")]
    private static partial Regex Names();
}
