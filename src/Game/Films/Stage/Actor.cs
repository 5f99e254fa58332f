using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;

namespace Game.Films;

/// <summary>Something that plays in a film: it walks over the small planet, hops, leans and gives way like rubber.</summary>
internal class Actor(FilmClock clock) : Component, ILateUpdate
{
    private const float ShadowStrength = 0.4f;
    private const float ReelsPerSecond = 1.3f;

    private MeshRenderer? shadow;
    private (Actor Carrier, float Height)? seat;
    private float reeled;

    /// <summary>To the right, upwards from the ground, and away from the viewer, in metres.</summary>
    public Vector3 Place { get; set; }

    /// <summary>Height as a factor; what it gains there it loses in width.</summary>
    public float Stretch { get; set; } = 1;

    /// <summary>Degrees to the right and towards the viewer.</summary>
    public Vector2 Lean { get; set; }

    /// <summary>Degrees around its own axis, to the right.</summary>
    public float Turn { get; set; }

    public float Size { get; set; } = 1;

    /// <summary>Degrees that its axis wanders about, as of a whirlix that gets slow.</summary>
    public float Reel { get; set; }

    /// <summary>Around which point above its place it leans, for things that tumble.</summary>
    public float Middle { get; init; }

    /// <summary>Of the soft dark spot below it; 0 for none.</summary>
    public float ShadowWidth { get; init; } = 1;

    private Tweens Tweens => World.Get<Tweens>();

    public Tween GoTo(Vector3 place, float seconds) => Tweens.Value(() => Place, value => Place = value, place, seconds);

    /// <summary>Through the air, as anything that is thrown.</summary>
    public Tween HopTo(Vector3 place, float height, float seconds)
    {
        var start = Vector3.Zero;
        return Tweens.Value(
            () =>
            {
                start = Place;
                return 0f;
            },
            way => Place = Vector3.Lerp(start, place, way) + new Vector3(0, 4 * height * way * (1 - way), 0),
            1,
            seconds).WithEase(Ease.Linear);
    }

    public Tween StretchTo(float stretch, float seconds) => Tweens.Value(() => Stretch, value => Stretch = value, stretch, seconds);

    public Tween LeanTo(float right, float nearer, float seconds) =>
        Tweens.Value(() => Lean, value => Lean = value, new Vector2(right, nearer), seconds);

    public Tween TurnTo(float degrees, float seconds) => Tweens.Value(() => Turn, value => Turn = value, degrees, seconds);

    public Tween GrowTo(float size, float seconds) => Tweens.Value(() => Size, value => Size = value, size, seconds);

    public Tween ReelTo(float degrees, float seconds) => Tweens.Value(() => Reel, value => Reel = value, degrees, seconds);

    /// <summary>Around a place, to the left of whoever looks at it from there.</summary>
    public Tween Circle(Vector3 middle, float rounds, float seconds)
    {
        var start = Vector3.Zero;
        return Tweens.Value(
            () =>
            {
                start = Place - middle;
                return 0f;
            },
            degrees => Place = middle + Vector3.Transform(start, Rotations.FromEuler(0, degrees, 0)),
            360 * rounds,
            seconds);
    }

    /// <summary>From now on it sits on somebody else.</summary>
    /// <param name="height">Above the other's foot, at the other's size.</param>
    public void SitOn(Actor carrier, float height) => (seat, Place) = ((carrier, height), Vector3.Zero);

    /// <summary>Gives way to a push from above and springs back.</summary>
    /// <param name="depth">0 to 1.</param>
    public Tween Squash(float depth) => Tweens.Sequence()
        .Append(StretchTo(1 - depth, 0.06f).WithEase(Ease.OutQuad))
        .Append(StretchTo(1 + (depth * 0.45f), 0.13f).WithEase(Ease.InOutSine))
        .Append(StretchTo(1, 0.3f).WithEase(Ease.OutBack));

    public void LateUpdate() => Show();

    protected override void OnCreated()
    {
        if (ShadowWidth == 0)
            return;

        shadow = new SceneObject("Shadow", Transform.Parent!).Add(new MeshRenderer
        {
            Mesh = ParticleMeshes.Quad,
            Material = World.Get<ContentStore>().Load<Material>("blob"),
        });
    }

    protected override void OnEnabled() => Show();

    protected virtual void Move(float seconds)
    {
    }

    private void Show()
    {
        Move(clock.Delta);
        reeled = Numbers.Repeat(reeled + (ReelsPerSecond * clock.Delta), 1);
        var (sin, cos) = MathF.SinCos(reeled * MathF.Tau);
        var lean = Lean + (new Vector2(cos, sin) * Reel);
        var (ground, upright) = Planet.Stand(Place.X, Place.Z);
        var up = Vector3.Transform(Vector3.UnitY, upright);
        var tilt = Rotations.FromEuler(-lean.Y, 0, -lean.X);
        var middle = new Vector3(0, Middle * Size, 0);
        var width = Size / MathF.Sqrt(Stretch);
        var foot = ground + (up * Place.Y) + Vector3.Transform(middle - Vector3.Transform(middle, tilt), upright);
        Transform.SetLocalPose(foot, upright * tilt * Rotations.FromEuler(0, Turn, 0));
        Transform.LocalScale = new Vector3(width, Stretch * Size, width);
        if (seat is { } on)
        {
            var carrier = on.Carrier.Transform;
            Transform.SetLocalPose(
                carrier.LocalPosition + Vector3.Transform(new Vector3(0, on.Height * carrier.LocalScale.Y, 0), carrier.LocalRotation),
                carrier.LocalRotation * tilt);
        }

        if (shadow is null)
            return;

        var nearness = 1 / (1 + (0.5f * MathF.Max(Place.Y, 0)));
        shadow.Transform.SetLocalPose(ground + (up * 0.02f), upright * Rotations.FromEuler(90, 0, 0));
        shadow.Transform.LocalScale = new Vector3(ShadowWidth * width * (0.6f + (0.4f * nearness)));
        shadow.Overrides.Set("_Strength", Size > 0.01f && seat is null ? ShadowStrength * nearness : 0);
    }
}
