using Engine.Content;
using Engine.Platform;
using Game.World;

namespace Game.Debug.Tools.Painting;

/// <summary>Saves what was painted in the file that describes a level.</summary>
internal static class LevelFile
{
    /// <summary>Whether the game runs from the folder where it is made. Elsewhere the next update would take away what is changed.</summary>
    public static bool IsSource(GameWorld world) =>
        Directory.Exists(Path.Combine(world.Get<Application>().ContentFolder, "..", "src"));

    /// <summary>Enters strokes into what the file says now. If that fails, it stays as it is.</summary>
    public static void Enter(GameWorld world, string level, IEnumerable<Stroke> strokes)
    {
        var (file, levels) = (world.Get<ContentStore>().Index.Get(LevelScenes.FileName(level)), LevelPreparation.Of(world));
        levels.Check(file);
        // Some systems would replace it all the same.
        if (new FileInfo(file.Path).IsReadOnly)
            throw new UnauthorizedAccessException($"{file.Name} is protected against changes.");

        var draft = file with { Path = file.Path + ".new" };
        try
        {
            File.WriteAllBytes(draft.Path, strokes.Aggregate(file.ReadAll(), PaintedText.Enter));
            levels.Check(draft);
            File.Move(draft.Path, file.Path, overwrite: true);
        }
        finally
        {
            File.Delete(draft.Path);
        }
    }
}
