using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Physics;
using Game.World;
using Game.World.LandShape;

namespace Kestrun.Whirlix.Fx;

/// <summary>
/// A soft shadow below a flying whirlix, so that one sees where it comes down: dark and sharp near the ground, pale and wide from high above.
/// What the sun casts stays in its middle, and shrinks away.
/// </summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class FlightShadow : Renderer, ILateUpdate
{
    private const float Reach = 60;

    /// <summary>Lower it rather rolls over bumps.</summary>
    private const float LeastHeight = 0.12f;

    /// <summary>By then the soft shadow is there.</summary>
    private const float FullHeight = 0.7f;

    /// <summary>From there on nothing is left of the one that the sun casts.</summary>
    private const float SunlitHeight = 1.1f;

    /// <summary>
    /// From there on the place right below would leave the picture, so the shadow goes ahead on the way of the whirlix, a metre for each that it
    /// rises.
    /// </summary>
    private const float HighFlight = 2.5f;

    /// <summary>From there on it gets no paler, or one would lose it.</summary>
    private const float PalestHeight = 6;

    /// <summary>The upward part of a normal. Beside a steeper hillside nobody flies, and a shadow would be drawn out to a streak.</summary>
    private const float LeastLevel = 0.75f;

    /// <summary>Who flies so near to the far rim of a chasm sees his shadow wait there. Below him nothing shows where he comes down.</summary>
    private const float NearRim = 8;

    /// <summary>Ramps and their like lie so far above the land.</summary>
    private const float LeastRise = 0.05f;

    /// <summary>How far it is drawn before the ground: over grass, and over land that is coarser from afar.</summary>
    private const float BeforeGround = 0.4f;

    private const int Corners = 18;

    /// <summary>From the core to the rim, and how dark it is there.</summary>
    private static readonly (float Way, float Shade)[] Rings = [(0, 1), (0.3f, 0.82f), (0.55f, 0.46f), (0.78f, 0.14f), (1, 0)];

    private static readonly (float Near, float Far) Strength = (0.75f, 0.42f);

    /// <summary>As a share of the radius of the whirlix.</summary>
    private static readonly (float Near, float Far) Size = (1.2f, 2.7f);

    /// <summary>As a share of the shadow's own radius.</summary>
    private static readonly (float Near, float Far) Core = (0.45f, 0);

    private static readonly Color Shade = Color.FromHex("6874A8");
    private static readonly Material Stain = EffectMaterials.Stain();
    private static readonly int Below = Layers.GroundMask | LayerMask.Of(Layers.Ramp);

    private readonly VertexStream<RibbonVertex> disc = new(RibbonVertex.Layout, quads: false);
    private WhirlixController whirlix = null!;
    private PhysicsWorld physics = null!;
    private WhirlixEffectsSettings settings = null!;
    private SpinnerProxyShadowCasterController? sunlit;
    private CourseLand? land;
    private Vector3 foot;
    private Vector3 normal;

    /// <summary>It lies on a ramp or the like, of which the land knows nothing.</summary>
    private bool isRaised;
    private float height;
    private float radius;

    public FlightShadow()
    {
        Material = Stain;
        ShadowCasting = ShadowCasting.Off;
        disc.SetIndices(Triangles());
    }

    public override Bounds Bounds => height > 0 ? Bounds.FromCenter(foot, new Vector3(radius * 2 * Size.Far)) : Bounds.Empty;

    public void LateUpdate()
    {
        var place = whirlix.Transform.Position;
        height = settings.HasFlightShadow && whirlix.HasLaunched && !whirlix.IsDisassembled && FindGround(place) ? place.Y - foot.Y : 0;
        var ahead = whirlix.Body.Velocity.Planar().NormalizedOrZero() * (height - HighFlight);
        if (height < LeastHeight || (height > HighFlight && !FindGround(place + ahead)))
            height = 0;

        sunlit?.CastFromBelow(height, 1 - (height / SunlitHeight));
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        physics = World.Get<PhysicsWorld>();
        settings = World.Settings<WhirlixEffectsSettings>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        whirlix.PhaseChanged += Measure;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        whirlix.PhaseChanged -= Measure;
    }

    protected override void Submit(DrawList draws)
    {
        if (height <= 0 || normal.Y < LeastLevel)
            return;

        var far = Numbers.InverseLerp(0, PalestHeight, height);
        var strength = Between(Strength, far) * Numbers.SmoothStep(LeastHeight, FullHeight, height);
        var size = radius * Between(Size, far);
        var core = Between(Core, far);
        var eye = draws.CameraToWorld.Translation;
        var vertices = disc.Write(Rings.Length * Corners);
        for (var i = 0; i < vertices.Length; i++)
        {
            var (way, shade) = Rings[i / Corners];
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
            var place = Lay(new Vector3(sin, 0, cos) * (size * float.Lerp(core, 1, way)));
            var color = (Color32)(Shade with { A = strength * shade });
            vertices[i] = new RibbonVertex(place + ((eye - place).NormalizedOrZero() * BeforeGround), color, new Vector2(0.5f, 0));
        }

        draws.Add(disc, 0, Stain, Matrix4x4.Identity);
    }

    private static float Between((float Near, float Far) range, float far) => float.Lerp(range.Near, range.Far, far);

    /// <summary>The core, and a band from each ring to the next.</summary>
    private static int[] Triangles()
    {
        var indices = new List<int>();
        for (var i = 2; i < Corners; i++)
            indices.AddRange([0, i - 1, i]);

        for (var i = 0; i < (Rings.Length - 1) * Corners; i++)
        {
            var next = i % Corners == Corners - 1 ? i + 1 - Corners : i + 1;
            indices.AddRange([i, i + Corners, next, next, i + Corners, next + Corners]);
        }

        return [.. indices];
    }

    private bool FindGround(Vector3 below)
    {
        var start = OntoRim(below) + new Vector3(0, LeastHeight, 0);
        var surface = land?.Surface(start.X, start.Z) ?? float.NegativeInfinity;
        RayHit hit = default;
        // Nothing is between the land and who rolls on it.
        isRaised = start.Y - surface > 2 * LeastHeight
            && physics.RayCast(start, -Vector3.UnitY, Reach, out hit, Below, ignored: whirlix.Body) && hit.Position.Y > surface + LeastRise;
        (foot, normal) = isRaised ? (hit.Position, hit.Normal) : (start with { Y = surface }, land?.Normal(start.X, start.Z) ?? Vector3.UnitY);
        // Above the wall of a chasm, too, the whirlix flies, and the sun would cast its shadow far aside.
        return start.Y - foot.Y < Reach && (normal.Y > LeastLevel || land?.Chasms.FromRim(start.X, start.Z) < Chasms.Shoulder);
    }

    private Vector3 OntoRim(Vector3 place)
    {
        if (land is null)
            return place;

        // Once the whirlix is there, the shadow follows it without a jump.
        var rim = land.Chasms.Behind(place.Z - Chasms.Shoulder);
        return rim > place.Z && rim < place.Z + NearRim && !land.Bridges.Carry(place) ? place with { Z = rim } : place;
    }

    /// <param name="aside">From the middle, level.</param>
    private Vector3 Lay(Vector3 aside)
    {
        var place = foot + aside;
        var rise = isRaised ? -Vector3.Dot(aside, normal) / MathF.Max(normal.Y, 0.3f) : land!.Surface(place.X, place.Z) - foot.Y;
        return place with { Y = foot.Y + Math.Clamp(rise, -radius, radius) };
    }

    /// <summary>Upgrades may have made the whirlix wider, and the level may be another one.</summary>
    private void Measure(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        land = World.FindFirst<LevelCourse>()?.Land;
        sunlit = whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>();
        radius = sunlit?.Width / 2 ?? 0;
    }
}
