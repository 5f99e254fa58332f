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

    [Inject("uiButtonType")]
    public GenericParameter<string>? CountedName { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked += PlaySound;
        Clicked += Count;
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
