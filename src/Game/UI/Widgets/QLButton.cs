using Engine.UI;
using QL.Sound;
using QuarletSDK.ParameterSystem;

namespace Game.UI;

/// <summary>A button that is heard. All buttons of the game are of this kind.</summary>
public sealed class QLButton : Button
{
    /// <summary>Null is silent.</summary>
    public SoundPresetId? Sound { get; set; } = SoundPresetId.Button;

    /// <summary>Under this name clicks are counted; empty for those that tell nothing.</summary>
    public string AnalyticsName { get; set; } = "";

    /// <summary>What takes the tints of a state together with the button's own picture.</summary>
    public IReadOnlyList<Graphic> GraphicsList { get; set; } = [];

    [Inject("uiButtonType")]
    public GenericParameter<string>? CountedName { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked += PlaySound;
        Clicked += Count;
    }

    protected override void ShowState(ControlState state, bool instant)
    {
        base.ShowState(state, instant);
        if (Tints is null)
            return;

        foreach (var graphic in GraphicsList)
            graphic.FadeTint(Tints.Of(state), instant ? 0 : Tints.FadeSeconds);
    }

    private void PlaySound()
    {
        if (Sound is { } sound)
            SoundService.Play(sound);
    }

    private void Count()
    {
        if (AnalyticsName.Length > 0)
            CountedName?.Count(AnalyticsName);
    }
}
