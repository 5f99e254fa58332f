using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Graphics;
using Game.World.Courses;
using Game.World.LandShape;

namespace Game.World.Things;

/// <summary>Something on the road that takes part in a run. Its record's properties are what designers may write.</summary>
public abstract record CourseThing : CourseEntry
{
    /// <summary>What fills less of the picture's height is not missed.</summary>
    private const float SmallestHeight = 0.002f;

    /// <summary>Above the ground.</summary>
    [From(-100, to: 100)]
    public float Lift { get; init; }

    public float YawDegrees { get; init; }

    /// <summary>
    /// What <see cref="Prepare"/> has loaded. The content store forgets what nobody holds, and would read it anew in the midst of a run.
    /// </summary>
    private List<object>? held;

    /// <summary>
    /// What the player's records call it: "c12" is the twelfth coin of its level, wherever it stands, unless the file names it; "c2-12" that of the
    /// second <see cref="CourseData.Edition"/>. Empty for what is never remembered.
    /// </summary>
    [JsonIgnore]
    public string Id { get; private set; } = "";

    /// <summary>Begins its <see cref="Id"/>.</summary>
    [JsonIgnore]
    protected virtual string IdPrefix => "";

    /// <summary>What its file calls it. Then it isn't counted, so that it can be put before others without changing their numbers.</summary>
    [JsonIgnore]
    protected virtual string OwnId => "";

    public override IEnumerable<CourseThing> Things(CourseLand land) => [this];

    public Vector3 PlaceOn(CourseLand land) => land.PoseAt(Z, U).Position + new Vector3(0, Lift, 0);

    /// <param name="things">All of a level, in the order of its file.</param>
    /// <param name="edition">Of the course.</param>
    public static void GiveIds(IEnumerable<CourseThing> things, int edition = 1)
    {
        foreach (var kind in things.Where(thing => thing.IdPrefix.Length > 0).GroupBy(thing => thing.IdPrefix))
        {
            var (number, beginning) = (0, edition == 1 ? kind.Key : string.Create(CultureInfo.InvariantCulture, $"{kind.Key}{edition}-"));
            foreach (var thing in kind)
            {
                thing.Id = string.IsNullOrWhiteSpace(thing.OwnId)
                    ? string.Create(CultureInfo.InvariantCulture, $"{beginning}{++number}")
                    : thing.OwnId;
            }
        }
    }

    /// <summary>The own id of one of the things that a line of the file puts there.</summary>
    protected internal static string OneOf(string id, int number) =>
        string.IsNullOrWhiteSpace(id) ? "" : string.Create(CultureInfo.InvariantCulture, $"{id}.{number}");

    /// <summary>Loads what it is made of, on a worker thread, and holds it. What is missing is reported as a slip of the level's file.</summary>
    public virtual void Prepare(ContentStore content)
    {
    }

    /// <returns>The same content, which stays loaded as long as its level.</returns>
    protected T Hold<T>(T content) where T : class
    {
        (held ??= []).Add(content);
        return content;
    }

    /// <summary>
    /// Gives its object all that belongs to it: models, colliders, components, and its layer if it is not for all. The object stands
    /// at its place and sleeps until the thing is complete. Components have their services as soon as they are added.
    /// </summary>
    /// <param name="target">Below its tile, which sleeps when the whirlix is far away.</param>
    /// <param name="land">Of the whole course, to find other places.</param>
    public abstract void Build(SceneObject target, CourseLand land);

    public SceneObject PutOn(Transform tile, CourseLand land) => tile.Object.World.Build(GetType().Name, tile, target =>
    {
        var (position, rotation) = land.PoseAt(Z, U);
        target.Transform.SetPose(position + new Vector3(0, Lift, 0), rotation * Rotations.FromEuler(0, YawDegrees, 0));
        Build(target, land);
        foreach (var model in target.GetAllInChildren<LodGroup>(includeInactive: true))
            model.SetLevels([.. model.Levels.SkipLast(1), model.Levels[^1] with { ScreenHeight = SmallestHeight }]);
    });
}
