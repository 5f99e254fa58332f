using Engine.UI;
using Game.Economy;
using Game.UI;
using QL.Sound;
using UI.Screens;

namespace UI.Boost;

/// <summary>Tells by how much the coins of runs are multiplied, while they are, and opens the list of what does that.</summary>
public sealed class BoostIndicator : UiComponent
{
    private CanvasGroup group = null!;
    private Label multiplier = null!;
    private float shown;

    [Inject]
    public BoostManager? Boosts { get; set; }

    public static BoostIndicator Add(UiRect parent)
    {
        var block = Block.Add(parent, "Boost total", Tone.Yellow, radius: 30, lip: 8, rim: 5);
        block.AddControl<QLButton>().Opens(ScreenType.Booster);
        block.Rect.AddTouch(x: 0, top: 14, bottom: 22);
        var text = block.Face.AddText("Multiplier", "", Theme.Text(40));
        text.SmallestSize = 26;
        text.Rect.Fill(10, 0, 10);
        return block.Object.Add(new BoostIndicator { group = block.Object.Add<CanvasGroup>(), multiplier = text });
    }

    public void Show(float total)
    {
        shown = total;
        group.Alpha = total > 1 ? 1 : 0;
        group.Interactable = group.BlocksPointer = total > 1;
        multiplier.Text = GameUtility.FormatMultiplier(total);
    }

    protected override void OnEnabled()
    {
        GameEvents.BoostMultiplierChanged += Follow;
        if (Boosts is not null)
            Show(Boosts.CoinFactor);
    }

    protected override void OnDisabled() => GameEvents.BoostMultiplierChanged -= Follow;

    /// <summary>Whoever gives a boost lets it be heard; its end comes by itself.</summary>
    private void Follow(float total)
    {
        if (total < shown)
            SoundService.Play(SoundPresetId.TimedBoostEnd);

        Show(total);
    }
}
