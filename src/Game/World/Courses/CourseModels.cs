/*
 * Loads each model that scatter rules, rows and props name, once for each name, and paints plants
 * in the course's foliage colours. The constructor does all of this and then checks the props
 * whose wishes depend on the model itself; after that the indexer, Of and Get only look up what
 * was loaded. Models of the horizon are kept apart: LoadHorizon loads them on call with the tint
 * of distance and doesn't add them to the lookup.
 */
using Engine.Content;
using Environment.Props;
using Game.World.Scenery;

namespace Game.World.Courses;

/// <summary>The models that only stand on a course, in its colours. Slips are a <see cref="ContentException"/> that names the field.</summary>
internal sealed class CourseModels
{
    private readonly CourseData data;
    private readonly ContentStore content;
    /// <summary>
    /// Holds just the names that NamedBy gives; asking for another throws a KeyNotFoundException. A
    /// null value is a model with parts of its own, not a missing one.
    /// </summary>
    private readonly Dictionary<string, SceneryModel?> models;

    /// <param name="foliage">The colours that plants have in place of their green.</param>
    public CourseModels(CourseData data, ContentStore content, IReadOnlyList<Color> foliage)
    {
        (this.data, this.content) = (data, content);
        // Has to come first: CheckTrees reads the filled dictionary, and CheckMills loads models
        // without naming a field for one that fails.
        models = Load(foliage);
        CheckMills();
        CheckTrees();
    }

    /// <summary>Null for one with parts of its own, which must be an object.</summary>
    public SceneryModel? this[string name] => models[name];

    /// <inheritdoc cref="this[string]"/>
    public SceneryModel? Of(Placement place) => place.IsForcedLow ? models[place.Model]!.ForcedLow : models[place.Model];

    /// <param name="field">Asks for what only models without parts can do.</param>
    public SceneryModel Get(string name, string field) => WithoutParts(models, name, field);

    /// <summary>Mountains and clouds.</summary>
    public IReadOnlyList<(SceneryModel Model, Landmark Landmark)> LoadHorizon()
    {
        var kinds = data.Horizon.Select((landmark, i) => (Field: $"horizon[{i}].model", landmark.Model))
            .DistinctBy(static kind => kind.Model).AsParallel()
            .ToDictionary(kind => kind.Model, kind => Load(kind.Field, kind.Model, Tint.Distance));
        // Landmarks keep their order and share a model if they name the same one, but a fault
        // names the landmark's own index.
        return [.. data.Horizon.Select((landmark, i) => (WithoutParts(kinds, landmark.Model, $"horizon[{i}].model"), landmark))];
    }

    /// <summary>
    /// Goes by the folder in the name, and case counts: 'plants/oak' is a plant, 'Plants/oak'
    /// isn't.
    /// </summary>
    public static bool IsPlant(string model) => model.StartsWith("plants/", StringComparison.Ordinal);

    /// <summary>Those that stand on the land, each with the field that names it.</summary>
    public static IEnumerable<(string Field, string Name)> NamedBy(CourseData data) =>
    [
        .. data.Scatter.SelectMany(static (rule, i) => rule.Models.Select((model, number) => ($"scatter[{i}].models[{number}]", model))),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].model", row.Model)),
        .. data.Props.Select(static (prop, i) => ($"props[{i}].model", prop.Model)),
    ];

    private Dictionary<string, SceneryModel?> Load(IReadOnlyList<Color> foliage)
    {
        // Of several fields with the same model the first is kept, and it is the one a fault
        // names.
        var named = NamedBy(data).DistinctBy(static model => model.Name);
        // The index counts distinct models, plants or not, and picks the colour in turn. With 2
        // colours, the names a, b, a, c give a the first, b the second and c the first again. A
        // new model early in the file therefore shifts the colours of those after it.
        return named.Select((model, i) => (model.Field, model.Name, Paint: PaintFoliage(i))).AsParallel()
            .ToDictionary(kind => kind.Name, kind => Load(kind.Field, kind.Name, kind.Paint));

        // Without colours there is no change at all, which also keeps the remainder below from
        // dividing by zero.
        Converter<ModelNode, ModelNode>? PaintFoliage(int kind) =>
            foliage.Count == 0 ? null : node => Tint.Foliage(node, foliage[kind % foliage.Count]);
    }

    private SceneryModel? Load(string field, string name, Converter<ModelNode, ModelNode>? change) =>
        CourseChecks.Load(field, name, () => SceneryModel.From(content.Load<Model>(name), change));

    private void CheckMills()
    {
        const string Blades = WindmillBladeIdleRotator.Blades;
        foreach (var (i, prop) in data.Props.Index())
        {
            // Only a prop with mill settings needs the blades; a mill without them isn't checked.
            if (prop.Mill is not null && content.Load<Model>(prop.Model).Find(Blades) is null)
                throw CourseChecks.Fault($"props[{i}].mill", $"can't turn '{prop.Model}', which has no '{Blades}'.");
        }
    }

    private void CheckTrees()
    {
        foreach (var (i, prop) in data.Props.Index().Where(static each => each.Item.TreeFoliageForceLowMaterial))
        {
            var field = $"props[{i}].treeFoliageForceLowMaterial";
            if (!IsPlant(prop.Model))
                throw CourseChecks.Fault(field, $"can't be done with '{prop.Model}', which is no plant.");

            // Called only for its fault; the result isn't needed. Of reads ForcedLow without a
            // test for null, which a model with parts would fail.
            Get(prop.Model, field);
        }
    }

    private static SceneryModel WithoutParts(Dictionary<string, SceneryModel?> models, string name, string field) =>
        models[name] ?? throw CourseChecks.Fault(field, $"can't be done with '{name}', which has parts of its own.");
}
