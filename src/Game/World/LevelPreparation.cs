using System.Collections.Concurrent;
using Engine.Content;
using Game.Levels;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.Road;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>Computes levels in other threads. The first one begins while the program still starts.</summary>
internal sealed class LevelPreparation(ContentStore content, SettingsStore settings)
{
    /// <summary>What the files of levels held when they were last read, each with its pictures.</summary>
    private readonly ConcurrentDictionary<string, (string File, byte[] Bytes)[]> read = [];
    private Task<(string Name, PreparedCourse Level)?>? first;

    /// <summary>The player's round, which may change how levels look. Asked in other threads.</summary>
    public Func<LevelRound?>? FindRound { get; set; }

    /// <summary>Makes a course of its data. Called in other threads.</summary>
    public Func<CourseData, SettingsStore, ContentStore, PreparedCourse> Compute { get; set; } = CourseBuilder.Prepare;

    /// <summary>The one of this world, made when first asked for.</summary>
    public static LevelPreparation Of(GameWorld world) => world.Find<LevelPreparation>()
        ?? world.AddModule(new LevelPreparation(world.Get<ContentStore>(), world.Get<SettingsStore>()));

    /// <summary>Begins with the level that will be asked for first.</summary>
    /// <param name="findName">Called in another thread too.</param>
    public void BeginFirst(Func<Task<string>> findName) => first = Task.Run<(string, PreparedCourse)?>(async () =>
    {
        try
        {
            var name = await findName();
            return (name, Read(name));
        }
        catch (Exception)
        {
            // Whatever is wrong shows when the level is really asked for.
            return null;
        }
    });

    /// <summary>Whether the file of a level, or a picture that it names, holds something else than when the level was made.</summary>
    public bool HasChanged(string level) => content.Index.Find(LevelScenes.FileName(level)) is not null
        && read.TryGetValue(level, out var files) && files.Any(file => !Look(file.File).Bytes.AsSpan().SequenceEqual(file.Bytes));

    /// <summary>
    /// Computes the level that will be asked for next from what its file says now. So a slip in it is thrown while the old level still stands.
    /// It takes a while, in which nothing else can happen.
    /// </summary>
    public void PrepareAnew(string level) => first = Task.FromResult<(string, PreparedCourse)?>((level, Read(level)));

    public async Task<PreparedCourse> Prepare(string level, CancellationToken cancellation)
    {
        var begun = first;
        first = null;
        if (begun is not null && await begun.WaitAsync(cancellation) is var (name, prepared) && name == level)
            return prepared;

        return await Task.Run(() => Read(level), cancellation);
    }

    /// <summary>Throws when there is a slip in the file of a level. That is quickly found, unlike one within the models that it names.</summary>
    public void Check(ContentFile level) => Read(level, data =>
    {
        CourseChecks.Check(data, settings);
        CourseChecks.CheckFiles(data, content.Index);
        return data;
    });

    private T Read<T>(ContentFile level, Func<CourseData, T> use)
    {
        var data = LevelScenes.Read(level);
        try
        {
            RoadChecks.CheckGoal(data, settings.Find<WhirlixStatsSO>($"Levels/{Path.GetFileNameWithoutExtension(level.Name)}"));
            return use(data);
        }
        catch (ContentException fault)
        {
            throw new ContentException($"{(fault.Field is { } field ? ContentJson.PlaceOf(level, field) : level.Name)}: {fault.Message}", fault);
        }
    }

    private PreparedCourse Read(string level)
    {
        var file = content.Index.Get(LevelScenes.FileName(level));
        read[level] = [Look(file.Name)];
        return Read(file, data =>
        {
            var masks = data.Plants.Select(static patch => patch.MaskFile).OfType<string>();
            read[level] = [.. read[level], .. masks.Concat(data.Painting?.Pictures.Select(SurfacePictures.FileName) ?? []).Select(Look)];
            return Compute(InLightOfRound(data), settings, content);
        });
    }

    private CourseData InLightOfRound(CourseData data)
    {
        if (FindRound?.Invoke()?.Looks.GetValueOrDefault(data.Name) is not { } look)
            return data;

        return data with
        {
            Palette = Choose(look.Palette, data.Palette),
            Lighting = Choose(look.Lighting, data.Lighting),
            Air = Choose(look.Air, data.Air),
        };

        static string Choose(string ofRound, string ofLevel) => ofRound.Length > 0 ? ofRound : ofLevel;
    }

    /// <summary>One that is missing holds nothing.</summary>
    private (string File, byte[] Bytes) Look(string file) => (file, content.Index.Find(file)?.ReadAll() ?? []);
}
