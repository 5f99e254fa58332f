using Engine.Motion;

namespace Game.Films;

/// <summary>The hero. It never stops spinning.</summary>
internal sealed class WhirlixActor : Actor
{
    private readonly Transform spinner;
    private float turned;

    public WhirlixActor(Transform spinner, FilmClock clock) : base(clock) => (this.spinner, Reel) = (spinner, 1.5f);

    /// <summary>Turns a second.</summary>
    public float Spin { get; set; } = 2.2f;

    public Tween SpinTo(float spin, float seconds) => World.Get<Tweens>().Value(() => Spin, value => Spin = value, spin, seconds);

    protected override void Move(float seconds)
    {
        turned = Numbers.Repeat(turned + (360 * Spin * seconds), 360);
        spinner.LocalRotation = Rotations.FromEuler(0, turned, 0);
    }
}
