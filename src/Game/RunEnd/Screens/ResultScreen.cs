using Engine.UI;
using Game.UI;
using Scriptables;

namespace UI.Screens.Rewards;

/// <summary>The screen of a result, which grows out of the end of the run.</summary>
public sealed class ResultScreen(ResultSettings settings) : UIScreen
{
    protected override void Appear(CanvasGroup group, ScreenSettings screen) =>
        group.AnimateVisibility(true, settings.ShowDuration, settings.ShowStartScale, settings.ShowFadeEase, settings.ShowScaleEase);
}
