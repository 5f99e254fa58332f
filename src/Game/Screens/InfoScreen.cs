using Game.UI;

namespace UI.Screens;

/// <summary>Tells the player something and waits to be closed. Buttons open it with <see cref="ScreenButtons.OpensInfo"/>.</summary>
public sealed class InfoScreen : Component, IScreenInitializable
{
    public required LocalizedLabel Text { get; init; }

    public void Initialize() => Text.Term = GameEvents.InfoToShow ?? "";
}
