/*
 * Checks a course that has been read against itself, the settings store and the content index, and
 * throws a ContentException for the first slip it meets. Check does what needs only the data and
 * the settings; CheckFiles stands apart because it needs the index of files. Places and Spans
 * flatten many lists into pairs of a field's name and its numbers, so that one loop in Check can
 * judge them all by the same rule. Fault builds the exceptions thrown here, and CourseModels uses
 * it and Load to tell its own slips in the same form.
 */
using Engine.Content;
using Environment;
using Environment.Props;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Road;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>
/// Finds slips in a level file that show only when its fields are seen together. What one field alone may hold stands at that field, as in
/// <see cref="FromAttribute"/>.
/// </summary>
internal static class CourseChecks
{
    /// <summary>That a line of the file may put on the course. A stack of crates with 20 layers has 210.</summary>
    public const int MostThings = 300;

    /// <summary>Throws a <see cref="ContentException"/> that names the field.</summary>
    public static void Check(CourseData data, SettingsStore settings)
    {
        // These three have defaults in CourseData, so a level that leaves one out is checked by
        // the default's key, such as 'Palettes/Grass'.
        CheckSettings<CoursePalette>("palette", data.Palette, settings);
        CheckSettings<EnvironmentLighting>("lighting", data.Lighting, settings);
        CheckSettings<AirLook>("air", data.Air, settings);
        foreach (var (field, z) in Places(data))
        {
            // Both ends of the land are allowed. The range is tested first and then negated so
            // that NaN, for which each comparison is false, is a slip as well. Of a painted row of
            // plants only the first run's Z comes here, and a row without runs counts as 0.
            if (!(z >= CourseLand.StartZ && z <= data.Length + CourseLand.Beyond))
                throw Fault(field, $"is {z}, but the land goes from {CourseLand.StartZ} to {data.Length + CourseLand.Beyond}.");
        }

        foreach (var (field, from, to) in Spans(data))
        {
            // Equal ends are a slip too, as nothing lies between them: a patch that leaves out
            // both fromU and toU has 0 and 0 and fails with "is 0, but must be more than 0". An
            // open end is infinity and passes, as for a look without toZ. The negation catches
            // NaN.
            if (!(to > from))
                throw Fault(field, $"is {to}, but must be more than {from}, where it begins.");
        }

        RoadChecks.Check(data);
        for (var i = 0; i < data.FailZones.Count; i++)
            CheckSettings<WhirlixUnderwaterDisassemblySO>($"failZones[{i}].underwaterDisassembly", data.FailZones[i].UnderwaterDisassembly, settings);

        for (var i = 0; i < data.Lakes.Count; i++)
            CheckSettings<WhirlixUnderwaterDisassemblySO>($"lakes[{i}].underwaterDisassembly", data.Lakes[i].UnderwaterDisassembly, settings);

        // Crates and cones are checked apart, so a crate and a cone may share an id.
        CheckIds("crates", "crateId", data.Crates.Select(static line => line.CrateId));
        CheckIds("cones", "coneId", data.Cones.Select(static line => line.ConeId));

        for (var i = 0; i < data.Plants.Count; i++)
            PlantChecks.Check($"plants[{i}]", data.Plants[i], settings);

        for (var i = 0; i < data.Looks.Count; i++)
            CheckLook($"looks[{i}]", data.Looks[i], settings);

        for (var i = 0; i < data.Diamonds.Count; i++)
            CheckDiamond($"diamonds[{i}]", data.Diamonds[i]);

        for (var i = 0; i < data.Props.Count; i++)
        {
            // A prop without a plant is fine; only a name that is given has to exist.
            if (data.Props[i].Plant is { } plant)
                CheckSettings<PlantKind>($"props[{i}].plant", plant, settings);
        }

        if (data.Painting is { } painting)
            CheckPainting(painting, settings);

        for (var i = 0; i < data.Scatter.Count; i++)
        {
            // Each copy takes one of these models, so an empty list leaves nothing to place.
            if (data.Scatter[i].Models.Count == 0)
                throw Fault($"scatter[{i}].models", "names no model.");
        }
    }

    /// <summary>Likewise, for models and pictures that aren't there. What is wrong with one shows only when the level is built.</summary>
    public static void CheckFiles(CourseData data, ContentIndex files)
    {
        // Pairs each field with the path it needs: the model 'plants/oak' becomes
        // 'models/plants/oak.glb'. NamedBy gives only models that stand on the land, so those of
        // the horizon are added here. A course without a painting adds nothing.
        IEnumerable<(string Field, string? File)> named =
        [
            .. CourseModels.NamedBy(data).Select(static model => (model.Field, $"models/{model.Name}.glb")),
            .. data.Horizon.Select(static (landmark, i) => ($"horizon[{i}].model", $"models/{landmark.Model}.glb")),
            .. data.Plants.Select(static (patch, i) => ($"plants[{i}].mask", patch.MaskFile)),
            .. data.Painting?.Pictures.Select(static (picture, i) => ($"painting.pictures[{i}]", SurfacePictures.FileName(picture))) ?? [],
        ];
        foreach (var (field, file) in named)
        {
            // A null file means that the field asks for none, as with a patch of plants that has
            // no mask.
            if (file is not null && files.Find(file) is null)
                throw Fault(field, $"needs the file '{file}', which is missing.");
        }
    }

    /// <param name="field">As it stands in the file, such as "rows[0].every".</param>
    public static ContentException Fault(string field, string message) => new($"'{field}' {message}") { Field = field };

    /// <summary>Gets what a field names. What is wrong with that is told as a slip of the field.</summary>
    public static T Load<T>(string field, string name, Func<T> load)
    {
        try
        {
            // Only a ContentException is told anew as a slip of the field; other exceptions pass
            // through unchanged.
            return load();
        }
        catch (ContentException fault)
        {
            // The message of the inner fault is carried over, but Field becomes the one in the
            // level file, since that is where the designer has to look.
            throw Fault(field, $"can't be '{name}': {fault.Message}");
        }
    }

    /// <summary>Finds a settings file that doesn't exist.</summary>
    /// <param name="field">That names it.</param>
    public static void CheckSettings<T>(string field, string key, SettingsStore settings) where T : class, new()
    {
        // The message lists the keys that do exist, in order, so that a misspelt one can be put
        // right from it.
        if (!settings.Keys<T>().Contains(key))
            throw Fault(field, $"names '{key}', but there are only {string.Join(", ", settings.Keys<T>().Order())}.");
    }

    /// <summary>All that has to be on the land, along the course.</summary>
    private static IEnumerable<(string Field, float Z)> Places(CourseData data) =>
    [
        .. data.Entries().Select(static line => ($"{line.Field}.z", line.Entry.Z)),
        .. data.Roads.Select(static (road, i) => ($"roads[{i}].toZ", road.ToZ)),
        .. data.Props.Select(static (prop, i) => ($"props[{i}].z", prop.Z)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].fromZ", row.FromZ)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].toZ", row.ToZ)),
        .. data.Plants.SelectMany(static (patch, i) => (patch.Painted ?? []).Select((row, number) =>
            ($"plants[{i}].painted[{number}]", PlantedCells.Read(row) is [var run, ..] ? run.Z : 0))),
    ];

    /// <summary>All that goes from one place to another. The field is that of its end.</summary>
    private static IEnumerable<(string Field, float From, float To)> Spans(CourseData data) =>
    [
        .. data.Patches.Select(static (patch, i) => ($"patches[{i}].toZ", patch.FromZ, patch.ToZ)),
        .. data.Patches.Select(static (patch, i) => ($"patches[{i}].toU", patch.FromU, patch.ToU)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].toZ", row.FromZ, row.ToZ)),
        .. data.Scatter.Select(static (rule, i) => ($"scatter[{i}].toZ", rule.FromZ, rule.ToZ)),
        .. data.Scatter.Select(static (rule, i) => ($"scatter[{i}].farthestFromRoad", rule.NearestToRoad, rule.FarthestFromRoad)),
        .. data.Themes.Select(static (theme, i) => ($"themes[{i}].toZ", theme.Z, theme.ToZ)),
        .. data.Looks.Select(static (look, i) => ($"looks[{i}].toZ", look.Z, look.ToZ ?? float.PositiveInfinity)),
        .. data.RoadStretches.Select(static (stretch, i) => ($"roadStretches[{i}].toZ", stretch.FromZ, stretch.ToZ)),
        .. data.Ridges.Select(static (ridge, i) => ($"ridges[{i}].toZ", ridge.FromZ, ridge.ToZ)),
        .. data.Fall.FailZRanges.Select(static (range, i) =>
            ($"fall.failZRanges[{i}].maxDistanceFromLaunchMeters", range.MinDistanceFromLaunchMeters, range.MaxDistanceFromLaunchMeters)),
        .. data.Painting is { } painting
            ? [("painting.toX", painting.FromX, painting.ToX), ("painting.toZ", painting.FromZ, painting.ToZ)]
            : Array.Empty<(string, float, float)>(),
    ];

    private static void CheckLook(string field, CourseLook look, SettingsStore settings)
    {
        // The fault names the whole entry, such as 'looks[2]', because either of two things would
        // mend it.
        if (look is { Model: null, HasEffects: false })
            throw Fault(field, "needs a model or an effect.");

        // Reached without a model only by a look that has effects. Those alone would do, but not
        // for fields that act on a model.
        if (look is { Model: null, NeedsModel: true })
            throw Fault(field, "needs a model for its snowOverlayMesh, rotSpeed or spawnAtPoint.");

        // Null means that the look leaves the lighting alone, so there is no key to check.
        if (look.SceneLightingSwitch is { } lighting)
            CheckSettings<EnvironmentLighting>($"{field}.sceneLightingSwitch", lighting, settings);
    }

    private static void CheckDiamond(string field, Diamond diamond)
    {
        // Of the four pairs of these two flags only this one is refused: a diamond that isn't
        // plain flies to the player and can't stay behind.
        if (diamond is { IsPlain: false, DisableOnCollect: false })
            throw Fault($"{field}.disableOnCollect", "can be false only with isPlain: what has flown to the player is gone.");

        // A setting without effect is told as a slip, so that a designer doesn't wait for a flight
        // that never comes.
        if (diamond is { IsPlain: true, CollectTarget: not null })
            throw Fault($"{field}.collectTarget", "would change nothing: a plain diamond doesn't fly.");
    }

    private static void CheckPainting(SurfacePictures painting, SettingsStore settings)
    {
        if (painting.SurfaceLayerMapping is { } mapping)
            CheckSettings<WhirlixSurfaceLayerMappingSO>("painting.surfaceLayerMapping", mapping, settings);

        // An empty list is a slip: a course without a painting leaves out the whole field, which
        // Check then skips.
        if (painting.Pictures.Count is 0 or > SurfacePictures.MostPictures)
            throw Fault("painting.pictures", $"names {painting.Pictures.Count} pictures, but there must be 1 to {SurfacePictures.MostPictures}.");

        // Fewer textures than layers are allowed, more are not: with 4 layers, 3 or 4 textures
        // pass and 5 fail.
        if (painting.LayerTextures.Count > painting.LayerCount)
            throw Fault("painting.layerTextures", $"names {painting.LayerTextures.Count} layers, but the pictures have {painting.LayerCount}.");
    }

    /// <summary>Whoever breaks one crate would have broken the other, too.</summary>
    private static void CheckIds(string list, string field, IEnumerable<string> ids)
    {
        // Maps each id to the index of the line that had it first, which the message for a double
        // needs.
        var known = new Dictionary<string, int>();
        // Lines are numbered before blank ids are dropped, so the index stays that of the file.
        // For the ids "", "a", "a" the fault is at index 2 and points back to 1. Any number of
        // lines may go without an id.
        foreach (var (i, id) in ids.Index().Where(static each => !string.IsNullOrWhiteSpace(each.Item)))
        {
            if (id.Contains('/', StringComparison.Ordinal))
                throw Fault($"{list}[{i}].{field}", $"is '{id}', but can't have a '/'.");

            // TryAdd leaves the first index in place when it fails, so known[id] is still the
            // earlier line. Upper and lower case count as different ids.
            if (!known.TryAdd(id, i))
                throw Fault($"{list}[{i}].{field}", $"is '{id}', as that of {list}[{known[id]}].");
        }
    }
}
