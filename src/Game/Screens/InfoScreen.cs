using Game.UI;

namespace UI.Screens;

/// <summary>Tells the player something and waits to be closed. Buttons open it with <see cref="ScreenButtons.OpensInfo"/>.</summary>
public sealed class InfoScreen : Component, IScreenInitializable
{
    public required LocalizedLabel Title { get; init; }

    public required LocalizedLabel Text { get; init; }

    public void Initialize()
    {
        if (GameEvents.InfoToShow is not { } info)
            return;

        Title.Term = info.Title;
        Text.Term = info.Text;
    }
}
