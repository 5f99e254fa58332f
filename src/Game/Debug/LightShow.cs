using Engine.Content;
using Engine.Graphics;
using Engine.Input;
using Engine.UI;
using Game.World;
using Game.World.Courses;
using Game.World.Lighting;
using ImGuiNET;

namespace Game.Debug;

/// <summary>
/// A level in its own light, and in that of every other file in settings/Lighting: <c>./play --scene lights --level 3</c>. Right and Left
/// go through them. Down builds the level anew from its files, so whoever changes one sees it without a new start.
/// </summary>
public sealed class LightShow(int level) : Component, IFrameUpdate
{
    private const float PlaceZ = 28;

    private ContentStore content = null!;
    private PlayerInput input = null!;
    private string[] lights = [];
    private int shown;
    private Transform view = null!;
    private SceneObject? land;
    private string caption = "";
    private Task building = Task.CompletedTask;

    public static void Register(SceneManager scenes, int level) => scenes.Register(
        "lights", (root, _, _) => new SceneObject("Light Show", root.Transform).Add(new LightShow(level)).building);

    public void FrameUpdate()
    {
        if (!building.IsCompleted)
            return;

        if (input.IsPressed(Key.Right))
            Show(shown + 1);
        else if (input.IsPressed(Key.Left))
            Show(shown + lights.Length - 1);
        else if (input.IsPressed(Key.Down))
            Show(shown);
    }

    protected override void OnCreated()
    {
        var camera = new SceneObject("Camera", Transform);
        camera.Add(new Camera { FieldOfView = 62 });
        view = camera.Transform;
        (content, input) = (World.Get<ContentStore>(), World.Get<PlayerInput>());
        lights = [.. new SettingsStore(content.Index).Keys<EnvironmentLighting>().Order()];
        Show(Array.IndexOf(lights, LevelScenes.Read(content, level).Lighting));
    }

    protected override void OnEnabled() => World.Get<DebugWindows>().Drawing += DrawCaption;

    protected override void OnDisabled() => World.Get<DebugWindows>().Drawing -= DrawCaption;

    private void Show(int light)
    {
        shown = light % lights.Length;
        building = BuildAsync(lights[shown]);
        building.Forget("Building the level in another light");
    }

    private async Task BuildAsync(string light)
    {
        caption = $"{light} ...";
        PreparedCourse course;
        try
        {
            // A store of its own reads all files anew.
            course = await Task.Run(() => CourseBuilder.Prepare(
                LevelScenes.Read(content, level) with { Lighting = light }, new SettingsStore(content.Index), content));
        }
        catch (ContentException slip)
        {
            // Whoever writes a file makes some, and then corrects them.
            caption = slip.Message;
            return;
        }

        await course.Begin(1);
        land?.Destroy();
        land = course.Instantiate("Course", Transform);
        land.IsActiveSelf = true;
        var (position, rotation) = course.Land.PoseAt(PlaceZ, -0.8f);
        view.SetPose(position + new Vector3(0, 3.5f, 0), rotation * Rotations.FromEuler(8, 0, 0));
        caption = light;
    }

    private void DrawCaption()
    {
        // As high as its text: a slip takes several lines.
        DebugWindows.BeginArea("Light", new Vector2(10, 10), new Vector2(400, 0), takesPointer: false);
        ImGui.TextWrapped(caption);
        ImGui.End();
    }
}
