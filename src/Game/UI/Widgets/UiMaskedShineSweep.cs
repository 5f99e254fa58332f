using Engine.Content;
using Engine.Motion;
using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>A shine that runs over a shape, again and again or when it is asked to. It shows only where the shape is.</summary>
public sealed class UiMaskedShineSweep : UiComponent
{
    private UiRect shine = null!;
    private Tween? sweep;

    /// <summary>Shines for as long as it shows; otherwise only when it is played.</summary>
    public bool PlaysOnEnable { get; init; }

    /// <summary>That of all buttons, unless it has its own.</summary>
    [AllowNull]
    public ShineMotion Motion { get => field ??= World.Settings<InterfaceMotionSettings>().Shine; init; }

    /// <param name="shape">Filled; it covers the whole area.</param>
    /// <param name="motion">See <see cref="Motion"/>.</param>
    public static UiMaskedShineSweep Add(UiRect area, Sprite shape, bool playsOnEnable = true, ShineMotion? motion = null)
    {
        var mask = area.NewChild<ShapeMask>("Shine");
        mask.Shape = shape;
        mask.Rect.Fill();
        var shine = mask.Rect.AddImage("Bars", new PaintedSprite(PaintBars)).Rect;
        shine.Transform.LocalRotation = Rotations.FromEuler(0, 0, -20);
        shine.Object.IsActiveSelf = false;
        return mask.Object.Add(new UiMaskedShineSweep { shine = shine, PlaysOnEnable = playsOnEnable, Motion = motion });
    }

    public void PlayLoop()
    {
        if (sweep is not { IsAlive: true })
            sweep = World.Get<Tweens>().Sequence()
                .Append(Sweep(Motion.SweepDuration, Motion.SweepEase)).AppendPause(Motion.LoopDelay).Forever().Unscaled().LinkedTo(Object);
    }

    /// <returns>The sweep, to wait for.</returns>
    public Tween PlayOnce(float seconds, Ease ease = Ease.InOutSine)
    {
        Stop();
        return sweep = Sweep(MathF.Max(seconds, 0.01f), ease).Unscaled().OnComplete(Stop);
    }

    public void Stop()
    {
        sweep?.Kill();
        // A mask with nothing in it costs nothing.
        shine.Object.IsActiveSelf = false;
    }

    protected override void OnEnabled()
    {
        if (PlaysOnEnable)
            PlayLoop();
    }

    protected override void OnDisabled() => Stop();

    /// <summary>A broad bar and a narrow one behind it.</summary>
    private static void PaintBars(SKCanvas canvas, Vector2 size)
    {
        canvas.FillBox(SKRect.Create(size.X * 0.34f, 0, size.X * 0.66f, size.Y), 0, Color.White with { A = 0.5f });
        canvas.FillBox(SKRect.Create(size.X * 0.2f, size.Y), 0, Color.White with { A = 0.5f });
    }

    private Tween Sweep(float seconds, Ease ease)
    {
        shine.Object.IsActiveSelf = true;
        shine.Size = new Vector2(90, Rect.Size.Y * 1.3f);
        var way = ((Rect.Size.X + shine.BoundsIn(Transform).Width) / 2) + Motion.OverflowPadding;
        shine.AnchoredPosition = new Vector2(-way, 0);
        return shine.AnchoredXTo(way, seconds).WithEase(ease);
    }
}
