using Autofac;
using Engine.Preferences;
using Engine.UI;
using Game.Levels;
using Game.UI;
using Managers;
using Managers.Installer;
using Managers.Loader;
using QuarletSDK.ParameterSystem;

namespace Game.Debug.Gallery;

/// <summary>What the pages of the gallery have in common.</summary>
internal static class GalleryParts
{
    public static void AddTitle(this UiRect page, string title, float y = 110) =>
        page.AddText("Title", title, Theme.Display(104)).Rect.Around(540, y, 900, 130);

    public static Button AddButton(this UiRect parent, string word, float x, float y, float width = 420)
    {
        var block = Block.Add(parent, word, Tone.Blue);
        block.Rect.Around(x, y, width, 132);
        var label = block.Face.AddText("Text", word, Theme.Text(68));
        label.SmallestSize = 40;
        label.Rect.Fill(left: 18, right: 18);
        return block.AddControl<Button>();
    }

    /// <summary>At the bottom of a page that is a whole screen.</summary>
    public static void AddPlayButton(this UiRect page, float x, string name, Func<Task> play, float width = 240)
    {
        var button = page.AddImage(name, new PillSprite(), isHitTarget: true);
        button.Rect.Around(x, 1815, width, 56);
        button.Rect.AddText("Text", name, Theme.Plain(34));
        button.Object.Add<Button>().Clicked += () => play().Forget("A play of the gallery");
    }

    /// <summary>For pages that also open screens, as the idle screen does.</summary>
    public static void StartScreens(GameWorld world)
    {
        StartServices(world);
        if (world.FindFirst<ScreenLoader>() is null)
            new SceneObject("Screens", world.Scenes.Persistent).Add<ScreenLoader>();

        GameEvents.CurrentScreen = ScreenType.Idle;
    }

    /// <summary>For pages that need what the player owns. The gallery's is its own.</summary>
    public static void StartServices(GameWorld world)
    {
        if (ManagerInstaller.MainContainer is not null)
            return;

        SaveStore.Use(new PreferenceStore());
        new SceneObject("Services", world.Scenes.Persistent).Add<SDKController>();
        ManagerInstaller.Install(world);
        ManagerInstaller.MainContainer!.Resolve<SavedProgress>().Reload();
        ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = 3;
    }
}
