/*
 * Moves the tints of graphics towards targets over time. Start records a fade or sets the tint at
 * once, and Run, called repeatedly, advances the fades and drops finished ones.
 */
namespace Engine.UI;

/// <summary>Tints on their way, in real time. There are few: a button or two at once.</summary>
internal sealed class TintFades(Clock clock)
{
    private readonly List<Fade> fades = [];

    public void Start(Graphic graphic, Color target, float seconds)
    {
        // One fade at most per graphic; a new one sets out from the tint reached so far.
        fades.RemoveAll(fade => fade.Graphic == graphic);
        if (seconds <= 0)
            graphic.Tint = target;
        else if (graphic.Tint != target)
            fades.Add(new Fade(graphic, graphic.Tint, target, clock.UnscaledTime, seconds));
    }

    public void Run()
    {
        // Backwards, so that removing an entry doesn't shift those still to come.
        for (var i = fades.Count - 1; i >= 0; i--)
        {
            var fade = fades[i];
            var fraction = (float)((clock.UnscaledTime - fade.Start) / fade.Seconds);
            if (fade.Graphic.Exists())
                fade.Graphic.Tint = Color.Lerp(fade.From, fade.To, fraction);

            if (fraction >= 1 || !fade.Graphic.Exists())
                fades.RemoveAt(i);
        }
    }

    private readonly record struct Fade(Graphic Graphic, Color From, Color To, double Start, float Seconds);
}
