/*
 * Animates one label through alpha, local position and local scale, measured from the rest
 * position read in OnCreated. FadeInAsync and FadeOutAsync each build a tween sequence in Play,
 * which ends whichever was running, so the two never pull at the label together. ResetToHidden is
 * the common ground state: before a fade-in, after a fade-out and whenever the component is
 * disabled.
 */
using Engine.Content;
using Engine.Motion;
using Engine.Platform;
using Engine.UI;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Lets the name of a new part pop up on the label beside it, and away again.</summary>
public sealed class UpgradePartNameOverlayPresenter : Component
{
    private const float PopSeconds = 0.18f;
    private const float SettleSeconds = 0.17f;
    private const float PunchSeconds = 0.06f;
    /// <summary>
    /// Together with PunchSeconds this makes 0.06 + 0.19 = 0.25, the same as FadeSeconds, so
    /// shrinking and fading out end at the same moment.
    /// </summary>
    private const float ShrinkSeconds = 0.19f;
    private const float FadeSeconds = 0.25f;

    /// <summary>A wide window has room beside the canvas, and shows the device larger too.</summary>
    private const float WideWindowScale = 1.3f;

    private Label label = null!;
    private Vector3 rest;

    private UpgradePresentationCatalogSO Catalog => field ??= World.Settings<UpgradePresentationCatalogSO>();

    /// <summary>
    /// A negative offset counts as zero, so the label never starts above its rest position.
    /// </summary>
    private Vector3 Rise => Vector3.UnitY * MathF.Max(Catalog.PopRiseOffset, 0);

    private float FullScale => World.Get<Screen>().Size is var window && window.X > window.Y ? WideWindowScale : 1;

    public Task FadeInAsync(string name, CancellationToken cancellation = default)
    {
        if (string.IsNullOrWhiteSpace(name))
            return Task.CompletedTask;

        ResetToHidden();
        label.Text = name;
        Transform.LocalScale = Vector3.Zero;
        Transform.LocalPosition = rest - Rise;
        return Play(cancellation, sequence => sequence
            .Insert(0, label.FadeTo(1, FadeSeconds))
            .Insert(0, Transform.MoveLocalTo(rest, PopSeconds + SettleSeconds).WithEase(Ease.OutQuad))
            .Insert(0, Transform.ScaleTo(Catalog.PopInPeakScale * FullScale, PopSeconds).WithEase(Ease.OutQuad))
            .Insert(PopSeconds, Transform.ScaleTo(FullScale, SettleSeconds).WithEase(Ease.InOutQuad)));
    }

    /// <summary>
    /// A label that is still fully transparent skips the animation and is only reset.
    /// </summary>
    public async Task FadeOutAsync(CancellationToken cancellation = default)
    {
        if (label.Alpha > 0)
        {
            await Play(cancellation, sequence => sequence
                .Insert(0, label.FadeTo(0, FadeSeconds))
                .Insert(0, Transform.MoveLocalTo(rest + (Rise / 2), FadeSeconds).WithEase(Ease.OutQuad))
                .Insert(0, Transform.ScaleTo(Catalog.PopOutPunchScale * FullScale, PunchSeconds).WithEase(Ease.OutQuad))
                .Insert(PunchSeconds, Transform.ScaleTo(0, ShrinkSeconds).WithEase(Ease.InQuad)));
        }

        ResetToHidden();
    }

    /// <summary>
    /// Hidden means alpha 0; the scale goes back to one, which is why FadeInAsync sets it to zero
    /// only after this call.
    /// </summary>
    public void ResetToHidden()
    {
        World.Get<Tweens>().Kill(this);
        label.Alpha = 0;
        Transform.LocalPosition = rest;
        Transform.LocalScale = Vector3.One;
    }

    protected override void OnCreated()
    {
        label = Object.Require<Label>();
        rest = Transform.LocalPosition;
        ResetToHidden();
    }

    /// <summary>The screen may go in the middle of it, and come back much later.</summary>
    protected override void OnDisabled() => ResetToHidden();

    /// <summary>
    /// The sequence has this component as its target, which is what lets Kill(this) find it later.
    /// </summary>
    private Task Play(CancellationToken cancellation, Func<Sequence, Sequence> fill)
    {
        World.Get<Tweens>().Kill(this);
        return fill(World.Get<Tweens>().Sequence().WithTarget(this).LinkedTo(Object)).WaitForEnd(cancellation);
    }
}
