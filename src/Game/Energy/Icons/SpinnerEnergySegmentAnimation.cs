/*
 * Swaps the sprite of the given images together while enabled: half a second full, half a second
 * empty, on unscaled time. Segments has to be set before that, as enabling already shows the full
 * picture.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem.Animation;

/// <summary>Lets the last energy go out and on, as a warning.</summary>
public sealed class SpinnerEnergySegmentAnimation : Component
{
    private const float Seconds = 0.5f;

    private static readonly PictureSprite Full = Parts.Picture("energy", shadow: 8);
    private static readonly PictureSprite Empty = Parts.Picture("energy-empty", shadow: 8);

    private Sequence? blinking;

    public required IReadOnlyList<Image> Segments { get; init; }

    protected override void OnEnabled()
    {
        // The last blink may have been cut off at the empty picture.
        Show(Full);
        blinking = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever()
            .AppendPause(Seconds).AppendCall(() => Show(Empty)).AppendPause(Seconds).AppendCall(() => Show(Full));
    }

    protected override void OnDisabled() => blinking?.Kill();

    private void Show(Sprite sprite)
    {
        foreach (var segment in Segments)
            segment.Sprite = sprite;
    }
}
