using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

/// <summary>A popup with a panel, a title and a cross. What stands on the panel is its own.</summary>
public abstract class PopupTemplate : Template
{
    protected abstract ScreenType Type { get; }

    /// <summary>The term of its title.</summary>
    protected abstract string Title { get; }

    /// <summary>Of the panel, which is 900 wide.</summary>
    protected abstract float Height { get; }

    /// <inheritdoc cref="UIScreen.IsMadeOfSettings"/>
    protected virtual bool IsMadeOfSettings => false;

    public sealed override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var frame = PopupFrame.Add(screen, Title, Height);
        frame.Close!.Closes(Type);
        Fill(root, frame);
        root.Add(new UIScreen { HideSeconds = 0.12f, IsMadeOfSettings = IsMadeOfSettings });
    }

    /// <param name="root">For the component that drives the popup.</param>
    protected abstract void Fill(SceneObject root, PopupFrame frame);
}
