/*
 * Turns the whirlix about its upright axis at a speed that can be changed smoothly, and which
 * FilmSounds reads for the pitch of the hum.
 */
using Engine.Motion;

namespace Game.Films;

/// <summary>The hero. It never stops spinning.</summary>
internal sealed class WhirlixActor : Actor
{
    private readonly Transform turning;
    private float turned;

    public WhirlixActor(Transform turning, FilmClock clock) : base(clock) => (this.turning, Reel) = (turning, 1.5f);

    /// <summary>Turns a second.</summary>
    public float Spin { get; set; } = 2.2f;

    public Tween SpinTo(float spin, float seconds) => World.Get<Tweens>().Value(() => Spin, value => Spin = value, spin, seconds);

    protected override void Move(float seconds)
    {
        // Wrapping keeps the angle small and precise: 350 + 79.2 becomes 69.2.
        turned = Numbers.Repeat(turned + (360 * Spin * seconds), 360);
        turning.LocalRotation = Rotations.FromEuler(0, turned, 0);
    }
}
