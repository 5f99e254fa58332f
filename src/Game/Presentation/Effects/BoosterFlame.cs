using Engine.Effects;
using Engine.Graphics;
using Game.Presentation;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// Three tongues of fire that lick backwards from its object, painted flat as on a toy: orange, yellow inside, and a cyan heart.
/// </summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class BoosterFlame : Renderer, ILateUpdate
{
    private const int Steps = 10;

    /// <summary>In metres, with the tongue in the middle.</summary>
    private const float Length = 3.2f;
    private const float Width = 0.44f;

    private const float IgnitionSeconds = 0.09f;
    private const float FadeSeconds = 0.07f;

    /// <summary>How much longer the fire is at first, and how soon it has calmed down.</summary>
    private const float FlareLength = 0.8f;
    private const float FlareSeconds = 0.22f;

    private static readonly Material Painted = EffectMaterials.Ribbon();

    /// <summary>Aside in degrees, and as parts of the one in the middle. The last is drawn over the others.</summary>
    private static readonly (float Degrees, float Size)[] Tongues = [(-19, 0.66f), (19, 0.66f), (0, 1)];

    /// <summary>From the outside in; length and width as parts of the tongue's.</summary>
    private static readonly (Color Color, float Length, float Width)[] Layers =
    [
        (Color.FromHex("FF5A14") with { A = 0.9f }, 1, 1),
        (Color.FromHex("FFB81F"), 0.8f, 0.74f),
        (Color.FromHex("FFFBE0"), 0.6f, 0.5f),
        (Color.FromHex("2FE0FF"), 0.28f, 0.26f),
    ];

    private readonly VertexStream<RibbonVertex> ribbons = new(RibbonVertex.Layout);
    private Damped strength;
    private Damped flare;

    public BoosterFlame()
    {
        Material = Painted;
        ShadowCasting = ShadowCasting.Off;
    }

    public bool IsBurning { get; set; }

    /// <summary>1 is that of the weakest booster.</summary>
    public float Size { get; set; } = 1;

    public override Bounds Bounds => Bounds.FromCenter(Transform.Position, new Vector3(Length * 2.4f * Size));

    public void LateUpdate()
    {
        strength.Follow(IsBurning ? 1 : 0, IsBurning ? IgnitionSeconds : FadeSeconds, World.Clock.Delta);
        flare.Follow(0, FlareSeconds, World.Clock.Delta);
    }

    /// <summary>The fire is there at once, and longer than usual.</summary>
    public void Flare()
    {
        strength.Set(0.7f);
        flare.Set(FlareLength);
    }

    /// <summary>A fire that has gone out spits once more.</summary>
    /// <param name="size">Of the usual fire, 0 to 1.</param>
    public void Cough(float size) => strength.Set(MathF.Max(strength.Value, size));

    public void Clear()
    {
        IsBurning = false;
        strength.Set(0);
        flare.Set(0);
    }

    protected override void Submit(DrawList draws)
    {
        if (strength.Value < 0.02f)
            return;

        var eye = draws.CameraToWorld.Translation;
        var vertices = ribbons.Write(Tongues.Length * Layers.Length * Steps * 4);
        var used = 0;
        for (var tongue = 0; tongue < Tongues.Length; tongue++)
        {
            foreach (var layer in Layers)
            {
                for (var step = 0; step < Steps; step++)
                {
                    (vertices[used], vertices[used + 1]) = Edge(tongue, layer, step / (float)Steps, eye);
                    (vertices[used + 3], vertices[used + 2]) = Edge(tongue, layer, (step + 1) / (float)Steps, eye);
                    used += 4;
                }
            }
        }

        draws.Add(ribbons, 0, Painted, Matrix4x4.Identity);
    }

    private (RibbonVertex Left, RibbonVertex Right) Edge(int tongue, (Color Color, float Length, float Width) layer, float along, Vector3 eye)
    {
        var (degrees, size) = Tongues[tongue];
        var time = (float)(World.Clock.Time % 100);
        var flicker = 0.86f + (0.14f * MathF.Sin((time * 47) + (tongue * 2.1f))) + (0.08f * MathF.Sin((time * 83) + tongue));
        var reach = Length * Size * size * layer.Length * flicker * strength.Value * (1 + flare.Value);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        // The tip swings most, and waves run down to it.
        var swing = 0.16f * size * along * along * MathF.Sin((time * 31) - (along * 5) + (tongue * 1.7f));
        var place = Transform.TransformPoint(new Vector3((sin * reach * along) + swing, 0.12f * reach * along, cos * reach * along));
        var across = Vector3.Cross(eye - place, Transform.Forward).NormalizedOrZero();

        // Round at the root, fullest after a quarter, then ever thinner.
        var fullness = MathF.Sin(MathF.PI * MathF.Pow(float.Lerp(0.12f, 1, along), 0.6f));
        var half = across * (Width * Size * size * layer.Width * fullness * MathF.Min(1, strength.Value * 1.5f));
        // The road is seen through the tip.
        var color = (Color32)(layer.Color with { A = layer.Color.A * (1 - (along * along * along)) });
        return (new RibbonVertex(place - half, color, new Vector2(0, along)), new RibbonVertex(place + half, color, new Vector2(1, along)));
    }
}
