using Engine.Content;
using Engine.Input;
using Game.World;
using Game.World.Courses;

namespace Game.Debug.Tools.Showcase;

/// <summary>
/// Shows one exhibit after another, in the land, the light and the colours of any level: 1 and 2 change what is shown, Left and Right the
/// level.
/// </summary>
internal sealed class ShowcaseSwitcher(ShowcaseOrbitCamera camera, int level) : Component, IFrameUpdate
{
    /// <summary>In metres. A wide road keeps the grass out of low views.</summary>
    private const float Length = 200;
    private const float HalfWidth = 7;

    private PlayerInput input = null!;
    private SceneObject? stand;
    private SceneObject? land;
    private Landscape? landscape;

    public IReadOnlyList<Exhibit> All { get; private set; } = [];

    /// <summary>The place of what is shown among <see cref="All"/>.</summary>
    public int Shown { get; private set; }

    public int Level { get; private set; } = level;

    /// <summary>How many there are.</summary>
    public int Levels { get; private set; }

    public void FrameUpdate()
    {
        if (input.IsPressed(Key.Digit1))
            SwitchSubShowcase(-1);
        else if (input.IsPressed(Key.Digit2))
            SwitchSubShowcase(1);
        else if (input.IsPressed(Key.Left))
            SwitchShowcase(-1);
        else if (input.IsPressed(Key.Right))
            SwitchShowcase(1);
    }

    /// <summary>After the last level comes the first.</summary>
    public void SwitchShowcase(int steps)
    {
        Level = Wrap(Level - 1 + steps, Levels) + 1;
        ShowLevelAsync(Level).Forget("The next level of the showcase");
    }

    /// <summary>After the last exhibit comes the first.</summary>
    public void SwitchSubShowcase(int steps)
    {
        Shown = Wrap(Shown + steps, All.Count);
        if (landscape is not null)
            camera.Frame(Put(landscape));
    }

    protected override void OnCreated()
    {
        input = World.Get<PlayerInput>();
        var content = World.Get<ContentStore>();
        All = Exhibits.FindAll(content);
        Levels = Enumerable.Range(1, int.MaxValue).TakeWhile(next => content.Index.Find(LevelScenes.FileName($"Level_{next}")) is not null).Count();
    }

    protected override void OnStarted() => SwitchShowcase(0);

    private static int Wrap(int place, int count) => ((place % count) + count) % count;

    private Bounds Put(Landscape landscape)
    {
        stand.OrNull()?.Destroy();
        stand = new SceneObject(All[Shown].Name, Transform);
        stand.Transform.Position = landscape.Course.Land.PoseAt(Exhibits.Place, 0).Position;
        All[Shown].Put(stand, landscape);
        return Exhibits.BoundsOf(stand);
    }

    private async Task ShowLevelAsync(int wanted)
    {
        var (settings, content) = (World.Get<SettingsStore>(), World.Get<ContentStore>());
        var data = PlainCourse.InColorsOf(wanted, Length, content) with
        {
            Air = "Air/Clear",
            Road = [new(0, HalfWidth: HalfWidth), new(Length, HalfWidth: HalfWidth)],
        };
        var course = await Task.Run(() => CourseBuilder.Prepare(data, settings, content), DestroyToken);
        await course.Begin(1).WaitAsync(DestroyToken);
        // Whoever holds the key down sees the last one only.
        if (wanted != Level)
            return;

        land.OrNull()?.Destroy();
        land = course.Instantiate("Course", Transform);
        land.GetInChildren<SegmentStreamController>(includeInactive: true)!.Subject = camera.Transform;
        land.IsActiveSelf = true;
        var isFirst = landscape is null;
        (landscape, camera.Land) = (new Landscape(wanted, course), course.Land);
        var bounds = Put(landscape);
        // Later the view stays, to compare the same detail.
        if (isFirst)
            camera.Frame(bounds);
    }
}
