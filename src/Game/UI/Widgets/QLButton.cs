using Engine.Content;
using Engine.Haptics;
using Engine.Localization;
using Engine.Motion;
using Engine.UI;
using QL.Haptic;
using QL.Sound;
using QuarletSDK.ParameterSystem;

namespace Game.UI;

/// <summary>A button that is heard. All buttons of the game are of this kind.</summary>
public sealed class QLButton : Button
{
    private const float RefusalSeconds = 0.35f;

    private static readonly Vector3 RefusalStrength = new(10, 0, 0);

    private Tween? refusal;
    private string? lack;

    /// <summary>Null is silent.</summary>
    public SoundPresetId? Sound { get; set; } = SoundPresetId.Button;

    /// <summary>Under this name clicks are counted; empty for those that tell nothing.</summary>
    public string AnalyticsName { get; set; } = "";

    /// <summary>What takes the tints of a state together with the button's own picture.</summary>
    public IReadOnlyList<Graphic> GraphicsList { get; set; } = [];

    /// <summary>
    /// What keeps the player from using the button, such as its price. It shakes when the button is pressed in vain.
    /// </summary>
    public UiRect? Obstacle { get; set; }

    [Inject("uiButtonType")]
    public GenericParameter<string>? CountedName { get; set; }

    /// <summary>Lets it be pressed by whoever can pay. Others see what they lack float up from the <see cref="Obstacle"/>.</summary>
    public void Ask(Price price) =>
        (Interactable, lack, IsCostly, IsPrecious) = (price.CanPay, price.Lack, price.IsCostly, price.IsInDiamonds);

    /// <summary>A press alone tells nothing: it may be about to scroll.</summary>
    public override void PointerClick(in PointerEvent pointer)
    {
        if (!Interactable && lack is not null)
            GameEvents.LockedButtonTapped.Raise(World.Get<Texts>().Get(lack), Obstacle ?? Rect);

        base.PointerClick(pointer);
    }

    public override void PointerDown(in PointerEvent pointer)
    {
        base.PointerDown(pointer);
        if (!Interactable && Obstacle is not null)
            Refuse();
    }

    public override void Refuse()
    {
        HapticService.PlayType(HapticType.Light);
        SoundService.Play(SoundPresetId.Locked);
        refusal?.Kill(complete: true);
        refusal = (Obstacle ?? Rect).Transform.ShakePosition(RefusalSeconds, RefusalStrength, swings: 6, randomness: 0).Unscaled();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Tints ??= World.Settings<InterfaceMotionSettings>().Buttons;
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

    protected override void OnDisabled()
    {
        base.OnDisabled();
        refusal?.Kill(complete: true);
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
