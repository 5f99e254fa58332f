/*
 * Lists the packs in a folder, checks the list, lets the game try them and writes the catalogue
 * only if no error turned up, with exit code 0 for success and 1 otherwise.
 */
using Game.AssetLoading;

if (args is not [var folder] || !Directory.Exists(folder))
    return Complain("It takes the folder in which the packs lie, each in a folder of its own.");

var catalogue = PackFolder.List(folder);
if (catalogue.FindSlip() is { } slip)
    return Complain(slip);

Console.WriteLine("Letting the game try them ...");
var told = PackTrial.Run(folder, catalogue);
foreach (var line in told)
    Console.Error.WriteLine(line);

var path = Path.Combine(folder, PackCatalogue.FileName);
// Warnings are printed but don't stop the writing. After an error, a list from an earlier run
// stays as it was.
if (told.Any(PackTrial.IsSlip))
    return Complain($"The game can't use them as they are, so '{path}' isn't written.");

catalogue.Write(path);
Console.WriteLine($"'{path}' lists:");
foreach (var (pack, files) in catalogue.Packs)
    Console.WriteLine($"  {pack}: {files.Count} files, {files.Sum(static file => file.Length) / 1e6:F1} MB");

return 0;

static int Complain(string what)
{
    Console.Error.WriteLine(what);
    return 1;
}
