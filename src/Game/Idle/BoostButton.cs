using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>The large yellow button of a run that fires the boost. It beats while it can do so, and drains while the boost lasts.</summary>
public sealed class BoostButton : UiComponent
{
    /// <summary>Pale enough to show that it can't be pressed, and strong enough to read how much is left.</summary>
    private const float LastingAlpha = 0.85f;

    private CanvasGroup group = null!;
    private Image drain = null!;
    private Tween? beat;

    public QLButton Button { get; private set; } = null!;

    public Label Caption { get; private set; } = null!;

    private IdleScreenSettings Settings => field ??= World.Settings<IdleScreenSettings>();

    public static BoostButton Add(UiRect parent, string name)
    {
        // The block moves itself when it is pressed, so its place beats.
        var place = parent.NewChild(name);
        place.Size = new Vector2(212);
        var block = Block.Add(place, "Button", Tone.Yellow, radius: 70, lip: 18);
        block.TurnsGrey = false;
        block.Rect.Fill();
        var button = place.Object.Add(new BoostButton
        {
            Button = block.AddControl<QLButton>(), group = place.Object.Add<CanvasGroup>(), drain = block.AddDrain(),
        });
        block.Face.AddIcon("rocket", shadow: 5).Rect.Around(108, 80, 180, 180);
        button.Caption = block.Face.AddText("Caption", "", Theme.Text(46));
        button.Caption.SmallestSize = 30;
        button.Caption.Rect.Around(106, 168, 190, 60);
        var key = KeyCap.AddSpace(place, 136, Key.PadSouth);
        key.Rect.Around(106, 214, 136, 34);
        // The mouse is busy with steering.
        key.IsForAll = true;
        return button;
    }

    /// <summary>Whoever can't fire steers: pointers pass through the button then.</summary>
    /// <param name="remaining">Of the boost that lasts, 1 to 0; null when none does.</param>
    public void Show(bool canFire, float? remaining)
    {
        Button.Interactable = group.BlocksPointer = canFire;
        if (canFire)
            beat ??= Transform.Pulse(Settings.BoostBeatScale, Settings.BoostBeatDuration);
        else
            Rest();

        group.Alpha = canFire ? 1 : remaining is null ? Settings.UnavailableAlpha : LastingAlpha;
        drain.FillAmount = 1 - (remaining ?? 1);
    }

    protected override void OnDisabled() => Rest();

    private void Rest()
    {
        if (beat is null)
            return;

        beat.Kill();
        beat = null;
        Transform.LocalScale = Vector3.One;
    }
}
