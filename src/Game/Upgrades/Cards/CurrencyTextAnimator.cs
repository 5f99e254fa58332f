/*
 * Shows earned amounts as pooled labels that grow, rise and fade away. While the component is
 * enabled, a request for an income text starts one label with its own sequence, and a change of
 * screen ends those still under way. The list of running sequences ties the two together: a
 * sequence enters it once it is built and leaves it in its own end handler, which also hands the
 * label back to the pool.
 */
using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using MirelleAPI.Scripts.Builders;

namespace Game.Upgrades;

/// <summary>
/// Lets earned amounts rise from one place to another, for whoever asks on the hub.
/// Nobody in the game asks yet; the last card on the page UPGRADES of the gallery does.
/// </summary>
public sealed class CurrencyTextAnimator : UiComponent
{
    internal const string Pool = "IncomeButtonCurrencyDisplay";

    private static readonly TextStyle Usual = Theme.Text(46);
    private static readonly TextStyle Boosted = Theme.Display(58, Theme.Gold);

    private readonly List<Sequence> flying = [];

    private RisingIncome Settings => field ??= World.Settings<UpgradeCardSettings>().Income;

    protected override void OnEnabled()
    {
        GameEvents.IncomeTextRequested += Show;
        GameEvents.ScreenChanged += Clear;
    }

    protected override void OnDisabled()
    {
        GameEvents.IncomeTextRequested -= Show;
        GameEvents.ScreenChanged -= Clear;
        // The argument only fits the signature of the event; Clear doesn't read it.
        Clear(GameEvents.CurrentScreen);
    }

    private Color ColorOf(bool isBoosted, bool overtakes) => (isBoosted, overtakes) switch
    {
        (true, true) => Settings.OvertakeBoostedColor,
        (true, false) => Settings.ShiftBoostedColor,
        (false, true) => Settings.OvertakeDefaultColor,
        _ => Settings.ShiftDefaultColor,
    };

    private void Show(string amount, Transform start, Transform end, bool isBoosted, bool overtakes)
    {
        // The label hangs under the end but begins at the start. Rise then only has to bring its
        // local height to 0, and its sideways place stays as it was.
        var label = ProjectBuilder.GetObjectFromPool(Pool, end, start.Position, scale: Vector3.Zero).Require<Label>();
        (label.Text, label.Style, label.Color) = ($"$ {amount}", isBoosted ? Boosted : Usual, ColorOf(isBoosted, overtakes));
        flying.Add(Rise(label));
    }

    private Sequence Rise(Label label)
    {
        var rise = World.Get<Tweens>().Sequence().LinkedTo(label.Object);
        // The move begins together with the growth, which takes a sixth of its time, and the fade
        // follows the move. With 1.2 s to move and 0.3 s to fade, the label has its full size at
        // 0.2 s and is gone at 1.5 s.
        rise.OnEnd(() => Return(label, rise))
            .Append(label.Transform.ScaleTo(1, Settings.MoveDuration / 6))
            .Insert(0, label.Transform.MoveLocalTo(label.Transform.LocalPosition with { Y = 0 }, Settings.MoveDuration).WithEase(Ease.OutCubic))
            .Append(label.FadeTo(0, Settings.FadeDuration));
        return rise;
    }

    private void Return(Label label, Sequence rise)
    {
        // Done even if the label is gone, because Clear goes on until the list is empty.
        flying.Remove(rise);
        if (label.Exists())
            ProjectBuilder.ReleaseObjectToPool(Pool, label.Object);
    }

    private void Clear(ScreenType screen)
    {
        // Kill runs the end handler, which takes the sequence out of the list. So the loop comes
        // to an end, and a foreach would break on the changed list.
        while (flying.Count > 0)
            flying[^1].Kill();
    }
}

[PoolAsset(CurrencyTextAnimator.Pool)]
public sealed class IncomeTextTemplate : Template
{
    public override void Build(SceneObject root) => root.Add<Label>().IsHitTarget = false;
}
